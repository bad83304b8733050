/*
 * Ties message classes to their numbers and reaches shared fields without knowing the class. One
 * table serves both directions: a search leads from number to class, and a map built from the
 * table leads from class to number. The shared fields are found by name through protobuf's
 * reflection. readMessage goes through the bytes twice, first to pass on the CommonData blocks and
 * then to parse the whole message.
 */
#include "game/protocol/messages.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include <array>
#include <unordered_map>

#include "game/protocol/activity.pb.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/develop.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/gift_pack.pb.h"
#include "game/protocol/growth_fund.pb.h"
#include "game/protocol/hangup.pb.h"
#include "game/protocol/item.pb.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/seven_day_task.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/protocol/task.pb.h"
#include "game/protocol/user.pb.h"

namespace game {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::internal::WireFormatLite;
using namespace Proto::Activity;
using namespace Proto::Common;
using namespace Proto::Develop;
using namespace Proto::Equip;
using namespace Proto::GiftPack;
using namespace Proto::GrowthFund;
using namespace Proto::HangUp;
using namespace Proto::Item;
using namespace Proto::Mission;
using namespace Proto::Pay;
using namespace Proto::SevenDayTask;
using namespace Proto::Shop;
using namespace Proto::SuperEquip;
using namespace Proto::Talent;
using namespace Proto::Task;
using namespace Proto::User;

namespace {

// One row of the table. It holds a function instead of the empty message itself, because
// default_instance() can't be evaluated at compile time and the table is constexpr.
struct Numbered {
  uint16_t id;
  const Message& (*empty)();
};

template <class M>
constexpr Numbered is(uint16_t id) {
  // The class is a template argument, so the lambda captures nothing and converts to a plain
  // function pointer.
  return {id, []() -> const Message& { return M::default_instance(); }};
}

// A message without a row here gets the number 0 from GetMessageId and can't be created by number.
// The order of rows is free, but numbers must be unique, since the search stops at the first
// match. A new answer needs the number after its request, or answerId must know the exception.
constexpr std::array messages{
    is<DevelopLoginRequest>(9001),
    is<DevelopLoginResponse>(9002),
    is<DevelopChangeResourceRequest>(9003),
    is<DevelopChangeResourceResponse>(9004),
    is<DevelopToolsRequest>(9005),
    is<DevelopToolsResponse>(9006),
    is<ItemUseResponse>(9007),
    is<ErrorMsg>(ErrorMsgId),

    is<UserLoginRequest>(10101),
    is<UserLoginResponse>(10102),
    is<UserGetInfoRequest>(10103),
    is<UserGetInfoResponse>(10104),
    is<UserHeartbeatRequest>(10105),
    is<UserHeartbeatResponse>(10106),
    is<UserUpdateSystemMaskRequest>(10107),
    is<UserUpdateSystemMaskResponse>(10108),
    is<UserUpdateGuideMaskRequest>(10109),
    is<UserUpdateGuideMaskResponse>(10110),
    is<UserCancelAccountRequest>(10113),
    is<UserCancelAccountResponse>(10114),

    is<ItemUseRequest>(10201),

    is<EquipWearRequest>(10303),
    is<EquipWearResponse>(10304),
    is<EquipUpgradeRequest>(10305),
    is<EquipUpgradeResponse>(10306),
    is<EquipComposeRequest>(10307),
    is<EquipComposeResponse>(10308),
    is<EquipLevelResetRequest>(10309),
    is<EquipLevelResetResponse>(10310),

    is<MissionGetInfoRequest>(10401),
    is<MissionGetInfoResponse>(10402),
    is<MissionStartRequest>(10403),
    is<MissionStartResponse>(10404),
    is<MissionCompleteRequest>(10405),
    is<MissionCompleteResponse>(10406),
    is<MissionReceiveBoxRequest>(10407),
    is<MissionReceiveBoxResponse>(10408),
    is<MissionRebornRequest>(10409),
    is<MissionRebornResponse>(10410),
    is<MissionChallengeRewardRequest>(10411),
    is<MissionChallengeRewardResponse>(10412),
    is<MissionDailyPlayBuyCountRequest>(10413),
    is<MissionDailyPlayBuyCountResponse>(10414),
    is<MissionDailyPlayAdCoinsRequest>(10415),
    is<MissionDailyPlayAdCoinsResponse>(10416),

    is<TaskGetInfoRequest>(10501),
    is<TaskGetInfoResponse>(10502),
    is<TaskRewardRequest>(10503),
    is<TaskRewardResponse>(10504),
    is<TaskActiveRewardRequest>(10505),
    is<TaskActiveRewardResponse>(10506),

    is<ShopGetInfoRequest>(10601),
    is<ShopGetInfoResponse>(10602),
    is<ShopOpenBoxRequest>(10603),
    is<ShopOpenBoxResponse>(10604),
    is<ShopBuyLifeValueRequest>(10605),
    is<ShopBuyLifeValueResponse>(10606),
    is<ShopDailyStoreBuyItemRequest>(10607),
    is<ShopDailyStoreBuyItemResponse>(10608),
    is<ShopBuyCoinsRequest>(10609),
    is<ShopBuyCoinsResponse>(10610),
    is<ShopReceiveFirstPayGiftRequest>(10611),
    is<ShopReceiveFirstPayGiftResponse>(10612),
    is<ShopGetFirstChargeRewardRequest>(10613),
    is<ShopGetFirstChargeRewardResponse>(10614),
    is<ShopGetMonthCardInfoRequest>(10615),
    is<ShopGetMonthCardInfoResponse>(10616),
    is<ShopGetMonthCardRewardRequest>(10617),
    is<ShopGetMonthCardRewardResponse>(10618),

    is<PayInAppPurchaseRequest>(10701),
    is<PayInAppPurchaseResponse>(10702),
    is<PayPreOrderRequest>(10703),
    is<PayPreOrderResponse>(10704),
    is<PayOnEngineRequest>(10705),
    is<PayOnEngineResponse>(10706),
    is<PayAndroidQueryResultRequest>(10707),
    is<PayAndroidQueryResultResponse>(10708),

    is<ActivityGetListRequest>(10801),
    is<ActivityGetListResponse>(10802),

    is<HangUpGetInfoRequest>(10901),
    is<HangUpGetInfoResponse>(10902),
    is<HangUpReceiveRequest>(10903),
    is<HangUpReceiveResponse>(10904),
    is<HangUpQuickRequest>(10905),
    is<HangUpQuickResponse>(10906),

    is<TalentUpgradeRequest>(11001),
    is<TalentUpgradeResponse>(11002),

    is<GrowthFundGetInfoRequest>(11101),
    is<GrowthFundGetInfoResponse>(11102),
    is<GrowthFundReceiveRewardRequest>(11103),
    is<GrowthFundReceiveRewardResponse>(11104),

    is<SevenDayTaskGetInfoRequest>(11201),
    is<SevenDayTaskGetInfoResponse>(11202),
    is<SevenDayTaskRewardRequest>(11203),
    is<SevenDayTaskRewardResponse>(11204),
    is<SevenDayTaskActiveRewardRequest>(11205),
    is<SevenDayTaskActiveRewardResponse>(11206),

    is<SuperEquipGetInfoRequest>(11301),
    is<SuperEquipGetInfoResponse>(11302),
    is<SuperEquipDrawRequest>(11303),
    is<SuperEquipDrawResponse>(11304),

    is<GiftPackGetInfoRequest>(11401),
    is<GiftPackGetInfoResponse>(11402),
    is<GiftPackAdRequest>(11403),
    is<GiftPackAdResponse>(11404),
    is<GiftPackChargeDaysRewardRequest>(11405),
    is<GiftPackChargeDaysRewardResponse>(11406),
};

// The name must be spelled as in the .proto file, not as in the generated C++ accessors. Null
// means that the class has no such field, and the functions below rely on that.
const FieldDescriptor* field(const Message& message, const char* name) {
  return message.GetDescriptor()->FindFieldByName(name);
}

}  // namespace

std::unique_ptr<Message> PackageFactory::CreateMessage(uint16_t id) {
  const Message* empty = GetCacheMessage(id);
  // New() makes an empty message of the same class as the one it is called on. The caller owns the
  // result.
  return std::unique_ptr<Message>(empty ? empty->New() : nullptr);
}

const Message* PackageFactory::GetCacheMessage(uint16_t id) {
  const auto found = std::find_if(messages.begin(), messages.end(), [&](const Numbered& m) { return m.id == id; });
  // The result is the shared default instance of the class, so the caller must neither delete nor
  // change it.
  return found == messages.end() ? nullptr : &found->empty();
}

uint16_t GetMessageId(const Message& message) {
  // Built once, at the first call. The keys are addresses of descriptors, which work because all
  // objects of a generated class share one descriptor.
  static const auto ids = [] {
    std::unordered_map<const Descriptor*, uint16_t> made;
    for (const Numbered& m : messages) made[m.empty().GetDescriptor()] = m.id;
    return made;
  }();
  const auto found = ids.find(message.GetDescriptor());
  return found == ids.end() ? 0 : found->second;
}

// 10101 gives 10102, for example. For 10201 the next number would be 10202, which has no row in
// the table.
uint16_t answerId(uint16_t request) { return request == 10201 ? 9007 : uint16_t(request + 1); }

int32_t code(const Message& answer) {
  const FieldDescriptor* code = field(answer, "code");
  // The field must be an int32 in each class that has it, because protobuf's reflection ends the
  // program if the type differs.
  return code ? answer.GetReflection()->GetInt32(answer, code) : 0;
}

// A class without the field is left as it is, and the caller isn't told.
void setCode(Message& answer, int32_t value) {
  if (const FieldDescriptor* code = field(answer, "code")) answer.GetReflection()->SetInt32(&answer, code, value);
}

CommonParams* commonParams(Message& request) {
  const FieldDescriptor* envelope = field(request, "commonParams");
  // MutableMessage creates a missing envelope, so even a call that writes nothing leaves the field
  // set. The request owns the result. The cast relies on each field of this name being a
  // CommonParams.
  return envelope ? static_cast<CommonParams*>(request.GetReflection()->MutableMessage(&request, envelope)) : nullptr;
}

CommonData* commonData(Message& answer) {
  const FieldDescriptor* block = field(answer, "commonData");
  // Works like commonParams, so asking for the block also adds an empty one to an answer that had
  // none.
  return block ? static_cast<CommonData*>(answer.GetReflection()->MutableMessage(&answer, block)) : nullptr;
}

// The first pass looks only at the top level of the message and finds blocks by their type, not
// their name. It uses just the descriptor of `into`, so a failure there leaves `into` unchanged,
// though blocks before the damage have already been applied.
bool readMessage(std::string_view bytes, Message& into, const std::function<void(const CommonData&)>& apply) {
  google::protobuf::io::CodedInputStream input(reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
  CommonData block;
  // ReadTag returns 0 at the end and also for an unreadable tag. In the second case the loop just
  // ends, and the parse below reports the damage.
  while (const uint32_t tag = input.ReadTag()) {
    const FieldDescriptor* known = into.GetDescriptor()->FindFieldByNumber(WireFormatLite::GetTagFieldNumber(tag));
    // `known` is null for a number that the class doesn't have, and message_type() is null for
    // fields that aren't messages. A field with an unexpected wire type goes to SkipField instead.
    if (known && known->message_type() == CommonData::descriptor() &&
        WireFormatLite::GetTagWireType(tag) == WireFormatLite::WIRETYPE_LENGTH_DELIMITED) {
      std::string part;
      uint32_t size = 0;
      // A length beyond the range of int turns negative, and ReadString refuses that as well as a
      // length that runs past the end.
      if (!input.ReadVarint32(&size) || !input.ReadString(&part, int(size)) || !block.MergeFromString(part))
        return false;
      apply(block);
    } else if (!WireFormatLite::SkipField(&input, tag)) {
      // Steps over the value by its wire type without looking inside, so a CommonData nested in
      // another message isn't passed on.
      return false;
    }
  }
  // Starts again from the first byte and clears `into` before parsing, so that the message also
  // contains the blocks that were passed on.
  return into.ParseFromArray(bytes.data(), int(bytes.size()));
}

}  // namespace game

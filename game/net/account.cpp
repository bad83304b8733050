#include "game/net/account.h"

#include <nlohmann/json.hpp>

#include "engine/app/device.h"
#include "game/data/answers/answers.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/app_build_config.h"
#include "game/framework/glog.h"
#include "game/net/network_manager.h"
#include "game/protocol/develop.pb.h"
#include "game/protocol/requests.h"
#include "game/protocol/user.pb.h"
#include "game/protocol/values.h"

namespace game::GameUtils {

using namespace Proto::Develop;
using namespace Proto::User;

namespace {

template <class Answer, class Request>
void send(Request request, bool isCache, std::function<void(const Answer&)> succeeded) {
  const auto answered = [=](const Message* answer) {
    const auto* expected = dynamic_cast<const Answer*>(answer);
    if (expected && expected->code() == Success) succeeded(*expected);
  };
  NetworkManager::TrySendMessage(std::make_shared<Request>(std::move(request)), answered, false, isCache);
}

template <class Request>
void sendForDevelopers(Request request, Develop::Done callback) {
  const auto answered = [=](const Message* answer) {
    const bool isExpected = answer && GetMessageId(*answer) == answerId(GetMessageId(request));
    if (callback) callback(isExpected && code(*answer) == Success);
  };
  if (!AppBuildConfig::IsDebugBuild()) return answered(nullptr);
  NetworkManager::TrySendMessage(std::make_shared<Request>(request), answered, false, false);
}

}  // namespace

std::string Common::GetDeviceID() {
  const std::string other = AppBuildConfig::IsDebugBuild() ? PlayerPrefsMgr::DebugDeviceId.Get() : "";
  return other.empty() ? facts().deviceId : other;
}

std::string Common::GetAccountID() {
  const GameDataUser* user = VekGame::User();
  return user && user->AccountInfo.UserID ? std::to_string(user->AccountInfo.UserID) : GetDeviceID();
}

void User::DoRequestUserGetInfo(std::function<void()> callback) {
  send<UserGetInfoResponse>(UserGetInfoRequest(), false, [=](const UserGetInfoResponse& answer) {
    ApplyUserInfo(answer);
    if (callback) callback();
  });
}

void User::DoRequestUserUpdateSystemMask(int position, bool use, std::function<void()> callback) {
  send<UserUpdateSystemMaskResponse>(unlockRequest(uint32_t(position), use), true, [=](const auto&) {
    if (callback) callback();
  });
}

void User::DoRequestUserGuideMask(uint64_t step, std::function<void()> callback) {
  UserUpdateGuideMaskRequest request;
  request.set_guidemask(step);
  send<UserUpdateGuideMaskResponse>(request, false, [=](const UserUpdateGuideMaskResponse& answer) {
    VekGame::User()->SetGuideMask(answer.guidemask());
    if (callback) callback();
  });
}

std::string User::GetPlayerInfo() {
  const nlohmann::ordered_json info = {{"serveruserid", Common::GetAccountID()},
                                       {"serveruseridsub", ""},
                                       {"uuid", Common::GetDeviceID()},
                                       {"platform", facts().platform},
                                       {"sdklogintype", "Android_GP"},
                                       {"sdkloginid", PlayerPrefsMgr::ChannelLoginId.Get()},
                                       {"devicemodel", facts().model},
                                       {"memorysize", facts().memoryMb},
                                       {"appversion", facts().version},
                                       {"operationsystem", facts().system},
                                       {"graphicsDeviceName", facts().gpu},
                                       {"nettype", NetworkManager::GetNetType()},
                                       {"tga_deviceid", Common::GetDeviceID()},
                                       {"tga_distinctid", Common::GetAccountID()},
                                       {"ip", nullptr}};
  return info.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

void Develop::DoRequestLogin(uint64_t UserId, uint32_t type, Done callback) {
  DevelopLoginRequest request;
  request.set_userid(UserId);
  request.set_type(type);
  sendForDevelopers(request, callback);
}

void Develop::DoRequestChangeResource(int num, int itemid, Done callback, int restype, std::string_view extra) {
  DevelopChangeResourceRequest request;
  request.set_restype(restype);
  request.set_otherdata(std::string(extra));
  request.set_resnum(num);
  request.set_itemid(itemid);
  sendForDevelopers(request, callback);
}

void Develop::DoRequestTools(std::string_view line, Done callback) {
  DevelopToolsRequest request;
  request.set_params(std::string(line));
  sendForDevelopers(request, callback);
}

}  // namespace game::GameUtils

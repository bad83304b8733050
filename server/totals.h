// How the game learns what the player owns: always as new totals, never as differences.
#pragma once

#include "server/player.h"

namespace google::protobuf {
template <class>
class RepeatedPtrField;
}
namespace Proto::Common {
class AdDataDto;
class CommonData;
class EquipmentDto;
class ItemDto;
class RewardDto;
class UserCurrency;
class UserLevel;
class UserLifeValue;
class UserMission;
}  // namespace Proto::Common

namespace server {

constexpr bool isStack(int item) { return item != Diamonds && item != Gold && item != Sparks; }  // those have records

void write(Player& player, Proto::Common::UserCurrency& record);
void write(Player& player, Proto::Common::UserLevel& record);
void write(Player& player, Proto::Common::UserLifeValue& record);
void write(Player& player, Proto::Common::UserMission& record);
void write(Player& player, Proto::Common::AdDataDto& record);
void write(Player& player, Proto::Common::ItemDto& stack);       // of the item in the record
bool write(Player& player, Proto::Common::EquipmentDto& piece);  // of the row in the record; false if the piece is gone

using RewardList = google::protobuf::RepeatedPtrField<Proto::Common::RewardDto>;
void list(const std::vector<Count>& rewards, RewardList& into);
void list(const IntGroups& rewards, RewardList& into);  // item, count

// Everything that has changed since the player was last saved, and the request's rewards.
void tellChanges(Player& player, Proto::Common::CommonData& block);

// Updates all totals in the block; rewards stay.
void refresh(Player& player, Proto::Common::CommonData& block);

}  // namespace server

// The player's mails, as the game shows them.
//
// The list is fetched at each login, every ten minutes, and when the language changes. Mails that still need attention
// are kept, so they can be shown before the service answers, or if it doesn't.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/app/routine.h"
#include "game/data/kept_mails.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

class QuorvelMailManager : public CInstance<QuorvelMailManager> {
 public:
  enum Kind { eRewardMail = 1, eNormalMail, eForcePopMail, eInvalidMail };

  std::vector<MailData> mailList;  // in display order; MainMail_Update reports each change

  static inline bool mailEnabled = true;  // false: the game runs without mails
  void Init();
  void RequestMailList();
  void ClearAll();  // when another player signs in

  const MailData* FindMail(std::string_view id) const;
  int NeedAttentionCount() const;

  void MarkRead(const std::string& id);
  void RemoveMail(const std::string& id);

  // The reward is in the player's data before onSuccess runs, and the mail is removed. A second call for the same mail,
  // before the answer to the first, is ignored: neither of its callbacks runs.
  void CallReceiveReward(const std::string& mailId, std::function<void(const Proto::Common::CommonData&)> onSuccess,
                         std::function<void(int code)> onError);

 private:
  void OnResponseMail(const std::vector<MailData>* mails, int code);
  void UpdateMailStates();  // from the kept mails

  Run refreshing_;
  std::set<std::string> opening_;  // mails whose reward has been requested
};

}  // namespace game

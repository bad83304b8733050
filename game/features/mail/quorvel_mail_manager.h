// The player's mails as the game shows them.
//
// They are fetched at each login, every ten minutes and in a new language. Those that still want his attention are
// kept, so they are there before the service has answered, or when it doesn't.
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

  std::vector<MailData> mailList;  // as they are shown; MainMail_Update tells of each change

  static inline bool mailEnabled = true;  // false: the game runs without mails
  void Init();
  void RequestMailList();
  void ClearAll();

  const MailData* FindMail(std::string_view id) const;
  int NeedAttentionCount() const;

  void MarkReaded(const std::string& id);
  void RemoveMail(const std::string& id);

  // What the reward changes is in the player's data when onSuccess hears of it. Then the mail goes. Nobody hears of it
  // when it is asked for once more before that.
  void CallReceiveReward(const std::string& mailId, std::function<void(const Proto::Common::CommonData&)> onSuccess,
                         std::function<void(int code)> onError);

 private:
  void OnResponseMail(const std::vector<MailData>* mails, int code);
  void UpdateMailStates();  // from what is kept

  Run refreshing;
  std::set<std::string> opening;  // letters whose reward is on its way
};

}  // namespace game

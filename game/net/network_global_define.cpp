/*
 * Chooses the addresses of the game's servers and the text that signs requests. The addresses come
 * from servers.json; for the game, mail and content servers an empty entry means the local server,
 * whose address can be empty until it is up. Debug builds use the test entries and let a
 * developer's own settings go before them. Addresses are worked out at each call, so a changed
 * setting takes effect with the next request.
 */
#include "game/net/network_global_define.h"

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/framework/app_build_config.h"
#include "game/net/local_server.h"
#include "game/storage/json_text.h"

namespace game::NetworkGlobalDefine {

using AppBuildConfig::IsDebugBuild;

namespace {

constexpr const char *TestUrl = "NetworkGlobalDefine_Test_URL", *CdnLocal = "CDN_Local";

struct Servers {  // those with "Test" in the name are for developers
  std::string game, gameTest, gamePreRelease, content, contentTest, mail, mailTest, signingText, milestones, pages;

  static constexpr auto members = std::tuple(FIELDS(Servers, game, gameTest, gamePreRelease, content, contentTest, mail,
                                                    mailTest, signingText, milestones, pages));
};

const Servers& servers() {
  // Read once, at first use; later changes to the file count only after a restart.
  static const auto all = FromJson<Servers>(readFile(contentFolder() / "servers.json").value_or(""));
  return all;
}

// Asking for the local address also starts that server if necessary, so even a plain query can
// have this effect.
std::string orLocal(const std::string& address) { return address.empty() ? LocalServer::address() : address; }

}  // namespace

std::string HTTP_SERVER_URL() {
  if (!IsDebugBuild()) return orLocal(servers().game);
  // The first non-empty one wins: the test address from the settings, then the stored debug
  // address.
  for (const std::string& own : {TestServerUrl(), PlayerPrefsMgr::DebugNetwork.Get()}) {
    if (!own.empty()) return own;
  }
  return orLocal(servers().gameTest);
}

std::string PreReleaseServerUrl() { return servers().gamePreRelease; }

// Compares addresses, not settings: a debug build whose test address equals the live one gives
// false, and so does a release build.
bool IsTestServer() { return HTTP_SERVER_URL() != orLocal(servers().game); }

Routine ServersUp() {
  constexpr double Patience = 5;  // seconds
  const double since = now().realTime;
  // The address is asked for first because that starts the local server; only then can
  // IsStarting() be true. The loop also ends if the start fails or five seconds have passed.
  while (HTTP_SERVER_URL().empty() && LocalServer::IsStarting() && now().realTime - since < Patience) {
    co_await nextFrame();
  }
}

std::string signingText() { return servers().signingText.empty() ? LocalServer::signingText() : servers().signingText; }

std::string MailServerUrl() {
  const std::string own = IsDebugBuild() ? PlayerPrefsMgr::DebugMailUrl.Get() : "";
  std::string address = own.empty() ? orLocal(IsDebugBuild() ? servers().mailTest : servers().mail) : own;
  if (address.ends_with('/')) address.pop_back();
  return address;
}

std::string CDN_URL() { return orLocal(IsDebugBuild() ? servers().contentTest : servers().content); }
// Unlike CDN_URL(), this takes the test content only if the developer has switched it on, not in
// each debug build.
std::string HTTPPATH() { return orLocal(IsCDNTest() ? servers().contentTest : servers().content); }

std::string PageUrl(std::string_view page) {
  const std::string own = IsDebugBuild() ? settings().get<std::string>("Debug_Pages") : "";
  const std::string& host = own.empty() ? servers().pages : own;
  // The two are joined as they are, so the slash between them must come from one of them. Without
  // a host the result is empty, not a bare page name.
  return host.empty() ? "" : host + std::string(page);
}

std::string MilestoneUrl() { return servers().milestones; }

std::string TestServerUrl() { return IsDebugBuild() ? settings().get<std::string>(TestUrl) : ""; }
void TestServerUrl(const std::string& address) { settings().set(TestUrl, address); }
bool IsCDNTest() { return IsDebugBuild() && settings().get<int>(CdnLocal) == 1; }
void IsCDNTest(bool test) { settings().set(CdnLocal, int(test)); }

}  // namespace game::NetworkGlobalDefine

// Where the servers are, and which form of the protocol the game speaks.
//
// Nobody has to say anything: then they are the one that comes with the game (local_server.h). A deployment names
// others in servers.json, in the content folder, as https addresses that end in "/".
#pragma once

#include <string>

#include "engine/app/routine.h"

namespace game::NetworkGlobalDefine {

constexpr int HTTP_PROTO_VERSION = 9;

// Asked for each request, since developers may change them while the game runs.
std::string HTTP_SERVER_URL();
engine::Routine ServersUp();        // waits for the local one, which needs a moment; not long for one that hangs
std::string PreReleaseServerUrl();  // for developers who want it; empty: there is none
bool IsTestServer();                // another one than players have
std::string signingText();          // shared with the game server
std::string MailServerUrl();        // without "/" at the end
std::string CDN_URL();              // content
std::string HTTPPATH();             // tables
std::string PageUrl(std::string_view page);  // of the web, for players; empty: there is no host, the game has its own
std::string MilestoneUrl();                  // who hears of players' milestones; empty: nobody

// For developers: a game server that goes before all others, and whether tables come from the test server.
std::string test_url();
void test_url(const std::string& address);
bool IsCDNTest();
void IsCDNTest(bool test);

}  // namespace game::NetworkGlobalDefine

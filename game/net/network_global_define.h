// The addresses of the servers, and the version of the protocol.
//
// By default, all of them are the local server (local_server.h). A deployment can name others in servers.json, in the
// content folder, as https addresses that end in "/".
#pragma once

#include <string>

#include "engine/app/routine.h"

namespace game::NetworkGlobalDefine {

constexpr int HTTP_PROTO_VERSION = 9;

// Call these for each request, since developers may change the addresses while the game runs.
std::string HTTP_SERVER_URL();
engine::Routine ServersUp();                 // waits a few seconds at most for the local server to start
std::string PreReleaseServerUrl();           // optional, for developers; empty: there is none
bool IsTestServer();                         // not the server for players
std::string signingText();                   // the secret shared with the game server
std::string MailServerUrl();                 // without a trailing "/"
std::string CDN_URL();                       // content
std::string HTTPPATH();                      // tables
std::string PageUrl(std::string_view page);  // a web page for players; empty: there is no host, the game shows its own
std::string MilestoneUrl();                  // receives players' milestones; empty: nobody does

// For developers: a game server that replaces all others, and whether tables come from the test server.
std::string TestServerUrl();
void TestServerUrl(const std::string& address);
bool IsCDNTest();
void IsCDNTest(bool test);

}  // namespace game::NetworkGlobalDefine

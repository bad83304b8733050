// Links and their values, for those who listen at their path.
#include "game/framework/app_link_monitor.h"

#include <gtest/gtest.h>

#include "engine/app/link.h"
#include "tests/heard.h"

using namespace game;

namespace {

void follow(const AppLinkResult& link) {
  heard += link.path;
  for (const auto& [name, value] : link.Queries) heard += " " + name + "=" + value;
  heard += ";";
}
void fail(const AppLinkResult&) { throw std::runtime_error("a listener fails"); }
using AppLinkMonitor::Action;

}  // namespace

// a=b=c falls into three parts and leaves a without a value, b given twice keeps 2, d==e reads as
// d=e, and =x becomes the name x without a value. A percent sign without two hex digits after it
// stays as it is. Paths must match in case.
TEST(ALink, ReachesWhoListensAtItsPathWithWhatItAsks) {
  const struct {
    const char *link, *heard;
  } cases[] = {{"https://a.b/guild?utm=a&x=%20b%20&&y#top", "/guild utm=a x=b y=;"},
               {"any://guild/guild??a=b=c&b=1&b=2", "/guild a= b=2;"},
               {"any://a/guild?=x&==&d==e&f=100%&g=%zz", "/guild d=e f=100% g=%zz x=;"},
               {"any://a/guild", "/guild;"},
               {"any://a/Guild", ""},
               {"any://a?/guild", ""},
               {"/guild", ""}};
  // The failing listener goes first, so the cases also show that its exception does not keep the
  // next one from being called.
  AppLinkMonitor::AddListener("/guild", Action::to<&fail>());
  heard.clear();
  AppLinkMonitor::AddListener("/guild", Action::to<&follow>());
  AppLinkMonitor::AddListener("/guild", Action::to<&follow>());  // it is called only once
  AppLinkMonitor::Init();
  for (const auto& c : cases) {
    onLink(c.link);
    EXPECT_EQ(std::exchange(heard, ""), c.heard) << c.link;
  }
  AppLinkMonitor::RemoveListener("/guild", Action::to<&follow>());
  // Nobody listens at /other, so the link goes to the default callback.
  AppLinkMonitor::DefaultAppLinkCallback = Action::to<&follow>();
  onLink("any://a/other");
  EXPECT_EQ(std::exchange(heard, ""), "/other;");
  AppLinkMonitor::DefaultAppLinkCallback = {};
  AppLinkMonitor::RemoveListener("/guild");
  onLink.clear();
}

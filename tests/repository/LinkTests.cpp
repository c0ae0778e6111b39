#include "repository/ui/CustomURLListener.h"

#include <gtest/gtest.h>

TEST(CustomURLListener, FollowsEachFormOfLink)
{
    const struct
    {
        const char* link;
        const char* meaning; ///< the action's number and what it names
    } cases[] = {
        {"veldrin://repository/club/", "1 club  "},
        {"VELDRIN://Repository/club/", "1 club  "},
        {"veldrin://repository/club/12", "1 club  "},
        {"veldrin://repository/club/12/open", "2 club 12 "},
        {"veldrin://repository/club/12/OPEN?x=1", "2 club 12 "},
        {"veldrin://repository/club/projects/open", "2 club projects "},
        {"veldrin://repository/club", "none"},
        {"veldrin://repository//12/open", "none"},
        {"veldrin://repository/", "none"},
        {"veldrin://open/projects", "none"},
        {"veldrin://repository/ADD?profile_url=https%3A%2F%2Fa.example%2Fp%3Fx%3D1",
         "0   https%3A%2F%2Fa.example%2Fp%3Fx%3D1"},
        {"veldrin://repository/add/?a=b&profile_url=http://a.example/p?x=1", "0   http://a.example/p?x=1"},
        {"veldrin://repository/add?profile=x", "none"},
        {"veldrin://repository/address/", "1 address  "},
    };
    for (const auto& [link, meaning] : cases) {
        const auto action = CustomURLListener::ParseRepositoryCustomURL(link);
        EXPECT_EQ(!action ? QStringLiteral("none")
                          : QStringLiteral("%1 %2 %3 %4")
                                .arg(int(action->action))
                                .arg(action->repositoryId, action->projectId, action->profileUrl),
                  meaning)
            << link;
    }
}

#pragma once

#include "model/rules/TestGame.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/device/DODAdevizuZezoror.h"

namespace orvanta {

struct TestDevice { // whose ids a new player gets
    explicit TestDevice(TestGame& game)
        : model(game.container)
        , plugin(platform, game.signals)
        , ids(game.steam, game.launcher, plugin) {}

    Lazy<LibModel> model;
    RODIzaviva platform;
    DODAdevizuZezoror plugin;
    UIDHelper ids;
};

class TestUser : TestDevice, public UserInfo { // who plays the game of a test
public:
    explicit TestUser(TestGame& game) : TestDevice(game), UserInfo(game.prefs, ids, TestDevice::model) {}
};

} // namespace orvanta

#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

// What the debug menu needs of the servers around it: one shared asset, "BuildSettings/TestEnvironment".
class TestEnvironment : public DataAsset {
public:
    ~TestEnvironment() override;
    static const TestEnvironment& Get(); // an empty one when the asset is missing

    std::vector<std::string> Players;   // accounts of testers
    std::string ReplayIdent, ShortLink; // of a recorded battle, of the link service
    std::string WebPage, StorePage, StoreRedirector;
    std::string PromoPicture, FriendPicture; // "{0}" is the friend's number
    std::string SpokenText;                  // what the narrator says to be recorded
    std::string PvpWins, DefenseWins, MineralSteal, UraniumSteal, UnitsDonated, DestroyedCC, Ore; // events of the store

private:
    BOOST_DESCRIBE_CLASS(TestEnvironment, (),
                         (Players, ReplayIdent, ShortLink, WebPage, StorePage, StoreRedirector, PromoPicture,
                          FriendPicture, SpokenText, PvpWins, DefenseWins, MineralSteal, UraniumSteal, UnitsDonated,
                          DestroyedCC, Ore),
                         (), ())
};

} // namespace orvanta

#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

// What the debug menu needs of the servers around it: one shared asset, "BuildSettings/TestEnvironment".
class TestEnvironment : public DataAsset {
public:
    ~TestEnvironment() override;
    // Gives an empty one when the asset is missing.
    static const TestEnvironment& Get();

    // The accounts of testers.
    std::vector<std::string> Players;
    // The first belongs to a recorded battle, the second to the link service.
    std::string ReplayIdent, ShortLink;
    std::string WebPage, StorePage, StoreRedirector;
    // The place "{0}" takes the friend's number.
    std::string PromoPicture, FriendPicture;
    // The narrator says this, to be recorded.
    std::string SpokenText;
    // These are events of the store.
    std::string PvpWins, DefenseWins, MineralSteal, UraniumSteal, UnitsDonated, DestroyedCC, Ore;

private:
    BOOST_DESCRIBE_CLASS(TestEnvironment, (),
                         (Players, ReplayIdent, ShortLink, WebPage, StorePage, StoreRedirector, PromoPicture,
                          FriendPicture, SpokenText, PvpWins, DefenseWins, MineralSteal, UraniumSteal, UnitsDonated,
                          DestroyedCC, Ore),
                         (), ())
};

} // namespace orvanta

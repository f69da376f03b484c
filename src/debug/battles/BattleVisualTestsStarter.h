#pragma once

#include "debug/battles/RecordedBattlePlayer.h"

namespace orvanta {

struct BattleTest {
    bool PVP = false;
    Ref<Dictionary> Attaker, Opponent, BattleTrophies;
    Ref<Dictionary> BattleResult; // the battle command, as far as a replay needs it

    Ref<SyncData> ToResponse(const std::string& sessionId) const;
    BOOST_DESCRIBE_CLASS(BattleTest, (), (PVP, Attaker, Opponent, BattleTrophies, BattleResult), (), ())
};

struct BattlesTest {
    std::vector<BattleTest> Battles;
    BOOST_DESCRIBE_CLASS(BattlesTest, (), (Battles), (), ())
};

// A scene that carries it plays the battles of the text "Tests/battle/battleDefeat", one after the other.
class BattleVisualTestsStarter : public RecordedBattlePlayer {
public:
    BattleVisualTestsStarter() { _battleSpeed = 10; }
    void OnStart() override { PlayAll(DestroyToken()).Forget(); }

private:
    Task<> PlayAll(CancellationToken token);
    void RunBattleCommand() const;
    BOOST_DESCRIBE_CLASS(BattleVisualTestsStarter, (RecordedBattlePlayer), (), (), ())
};

} // namespace orvanta

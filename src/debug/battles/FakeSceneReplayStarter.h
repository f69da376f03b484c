#pragma once

#include "debug/battles/RecordedBattlePlayer.h"
#include "engine/ui/Gui.h"

namespace orvanta {

struct DeployUnitsParametersTesting { // intervals in milliseconds, the last one in cells
    std::string UnitClassNamePref;
    int32_t MinUnitLevel = 1, MaxUnitLevel = 1;
    int32_t DeployInterval = 0, IntervalBetweenDifferentLevelsUnitsDeploy = 0, DeployXYInterval = 1;
};

// The debug console's overlay, which lists the replays of the text "Tests/replays" as buttons.
class FakeSceneReplayStarter : public RecordedBattlePlayer, public IGuiPass {
public:
    ~FakeSceneReplayStarter() override;
    void OnStart() override;
    void OnGui() override;
    void ReturnHomeButtonClicked();

    // A deploy log that walks the edges of a square around the middle of the map.
    static Ref<Dictionary> CreateDeploys(int32_t intervalBetweenClasses,
                                         std::span<const DeployUnitsParametersTesting> parameters);

private:
    static constexpr float Width = 80, Height = 30, Padding = 10, Top = 60, Left = 160;
    static constexpr int32_t ReplayLength = 360000;

    Task<> OfferReplaysAtHome(CancellationToken token);
    Task<> PlayReplay(Ref<SyncData> response, CancellationToken token);
    void DrawSwitches();
    void DrawBattleControls();
    void DrawReplays();
    bool Switch(int32_t place, std::string_view text, bool isGreen);
    void ToggleServerTime();

    Ref<List> _replays; // each the answer of a server
    bool _cityLoaded = false, m_singleAttack = false, m_showFakeAttack = true, _serverTimeStoped = false;
    int32_t _speedBeforeZero = 0;
    Handle<Texture> m_greenVoidTexture, m_redVoidTexture;
    BOOST_DESCRIBE_CLASS(FakeSceneReplayStarter, (RecordedBattlePlayer), (), (), ())
};

} // namespace orvanta

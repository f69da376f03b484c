#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BattleMapView;
class SyncData;

// Plays recorded battles in place of the home base. The server's clock and the statistics stand still meanwhile.
class RecordedBattlePlayer : public Component {
public:
    ~RecordedBattlePlayer() override;
    void OnRemoved() override;

protected:
    static Value ReadText(std::string_view path); // none: it is missing or unreadable
    static Task<> WaitForHome(CancellationToken token);
    Task<bool> Play(Ref<SyncData> response, CancellationToken token); // whether the battle came to its end

    Handle<BattleMapView> _battleMapView;
    int32_t _battleSpeed = 1;

private:
    BOOST_DESCRIBE_CLASS(RecordedBattlePlayer, (Component), (), (_battleSpeed), ())
};

} // namespace orvanta

#pragma once

#include "engine/base/Ref.h"
#include "model/world/LibModel.h"

namespace orvanta {

// While it lives, all that reads a world reads this one, as the card of another player's hero needs it. Commands still
// work on the player's own worlds.
class ShownWorld : public RefCounted {
public:
    explicit ShownWorld(Ref<Dictionary> world);
    ~ShownWorld() override { End(); }
    void End(); // A world that came meanwhile stays.
    static bool IsAny() { return _current != nullptr; }

    class Pause { // Within its scope the player's own worlds are back.
    public:
        Pause();
        ~Pause();
        Pause(const Pause&) = delete;

    private:
        const Ref<ShownWorld> _shown;
        std::array<bool, 3> _wasShown{};
    };

private:
    using Place = Ref<Dictionary> LibModel::*;
    static constexpr std::array<Place, 3> places{&LibModel::world, &LibModel::our_world, &LibModel::visit_world};

    const Ref<Dictionary> _world;
    std::array<Ref<Dictionary>, 3> _before;
    inline static ShownWorld* _current = nullptr;
};

// Carries out commands on the player's own world, also while he visits another's.
void ExecuteAtHome(const std::function<void()>& method);

} // namespace orvanta

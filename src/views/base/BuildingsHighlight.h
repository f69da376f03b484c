#pragma once

#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BuildingHighlightView;
template <class T> class ObjectsPoolUser;

// Keeps the highlights of a set of buildings. It is given the whole list, and shows, hides and moves what differs from
// the list before. The width of a building chooses its effect.
class BuildingsHighlight : public Component {
public:
    struct PrefabMap {
        int32_t Width = 0;
        std::string PrefabName;
        BOOST_DESCRIBE_CLASS(PrefabMap, (), (Width, PrefabName), (), ())
    };
    struct Item {
        int32_t Key = 0; // the building's object id
        int32_t Width = 0;
        Vector3 Position;
    };
    using Items = std::vector<Item>;

    BuildingsHighlight();
    ~BuildingsHighlight() override;
    void OnCreate() override;
    void OnRemoved() override { RemoveAll(); }

    Task<> RefreshList(Items items, CancellationToken cancellation);
    void HideInstantly(int32_t key);
    void RemoveAll();

private:
    using PoolUser = ObjectsPoolUser<BuildingHighlightView>;

    static Items GetItemsToShow(const Items& oldList, const Items& newList);
    static Items GetItemsToHide(const Items& oldList, const Items& newList) { return GetItemsToShow(newList, oldList); }
    void ReturnCutOff();
    Task<> Show(Item item, CancellationToken cancellation);
    Task<> Hide(int32_t key, CancellationToken cancellation);
    Task<Handle<BuildingHighlightView>> GetEffect(int32_t key, std::string name, CancellationToken cancellation);
    Task<> UpdatePositions(Items items, CancellationToken cancellation);

    std::vector<PrefabMap> _prefabs;
    OrderedMap<int32_t, std::string> _prefabsMap;
    OrderedMap<int32_t, Ref<PoolUser>> _poolUsers;
    RunSlot _animationTokenSource;
    Items _lastItems; // of the last refresh that ran to its end

    BOOST_DESCRIBE_CLASS(BuildingsHighlight, (Component), (), (), (_prefabs))
};

} // namespace orvanta

#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class AsteroidBubbleSquadWar;
class AsteroidViewController;
class SceneObject;
class SelectAsteroidHelper;
class SquadWarMember;

class SquadWarAsteroid : public RefCounted { // the war base of one member of either squad, as the war's map shows it
public:
    static constexpr bool IsData = false;
    SquadWarAsteroid(Ref<SquadWarMember> member, std::string asteroidCode, bool isEnemy, Vector3 position);
    ~SquadWarAsteroid() override;

    Event<SquadWarAsteroid&> DonateClicked, EditBaseClicked, VisitClicked, AttackClicked, RequestClicked,
        ResultsClicked;
    Event<bool> OnSelectedChangedAction;

    bool IsEnemy() const { return _isEnemy; }
    bool IsOur() const; // the player's own
    std::string Uid() const;
    const Ref<SquadWarMember>& AsteroidMemberData() const { return _asteroidMemberData; } // It may be none.
    SceneObject* AsteroidObj() const { return _asteroidObj.Get(); }
    AsteroidViewController* ViewController() const;
    const Vector3& Position() const { return _position; }
    void SetPosition(const Vector3& position);
    bool Selected() const { return _selected; }
    const std::vector<std::string>& AvailableActions() const { return _availableActions; }

    // What comes too late goes back to the pool.
    Task<> Instantiate(CancellationToken token);
    void Destroy(); // everything goes back
    void RefreshData(Ref<SquadWarMember> member);
    void UpdateBubble();
    void UpdateAsteroidObjects(bool forceDelete);
    std::string GetAsteroidBuildingCode() const;
    void Select();
    void Deselect();
    void RefreshAvailableActionsAndBubble();

private:
    AsteroidBubbleSquadWar* Bubble() const;
    void InstantiateBubble();
    void DestroyBubble();
    void OnSelectedChanged();
    void FillAvailableActions();

    const bool _isEnemy;
    Ref<SquadWarMember> _asteroidMemberData;
    const std::string _asteroidCode;
    Vector3 _position;
    Handle<SceneObject> _asteroidObj, _asteroidBubble;
    std::string _asteroidBuildingPrefabCode; // as it was first shown
    bool _selected = false;
    Ref<SelectAsteroidHelper> _selectAsteroid;
    std::vector<std::string> _availableActions;
};

} // namespace orvanta

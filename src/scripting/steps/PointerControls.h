#pragma once

#include "scripting/steps/PlayerInputListener.h"
#include "scripting/steps/StepParts.h"
#include "scripting/steps/TargetSearch.h"
#include "scripting/tutorial/AsyncTargetWatcher.h"

namespace orvanta {

class UIScrollList;

struct CameraFocusBase { // how the camera comes to what a tutorial shows
    float Speed = 0.75f; // of the way in a second
    std::optional<float> Height;
    void LockToTarget(AsyncTargetWatcher::PositionSource position, CancellationToken token) const; // and follows it
    BOOST_DESCRIBE_CLASS(CameraFocusBase, (), (Speed, Height), (), ())
};

// What all arrows have in common
struct PointerSetup {
    bool Persistent = false; // does its own job, and a touch ends it early
    CursorMarkerDirection Direction{};
    bool PlayerShouldClick = true; // the target itself; else a touch anywhere will do
    float SearchTimeout = 2;       // seconds
    std::optional<CameraFocusBase> CameraFocus;
    std::optional<bool> LockedOnCompleted; // touches are locked or unlocked at its end
};

// The arrow of a step: it stays on its target, and knows whether the player did what he was shown.
class PointerControl : public ITutorialStepComponent {
public:
    explicit PointerControl(PointerSetup setup) : _setup(std::move(setup)) {}
    Task<bool> Run(CancellationToken cancellationToken) override;

protected:
    virtual Task<bool> ShowPointer(CancellationToken cancellationToken) = 0;
    virtual Task<bool> WaitPersistentResult(CancellationToken cancellationToken);
    virtual Task<bool> WaitResult(CancellationToken cancellationToken);
    static void CheckLockTouches(std::optional<bool> locked);
    void PointAt(const Vector3& position) const;

    const PointerSetup _setup;

private:
    void OnClicked() { _fullScreenButtonClicked = true; }
    bool _fullScreenButtonClicked = false;
};

class ColliderPointerControl : public PointerControl {
public:
    ColliderPointerControl(PointerSetup setup, Ref<TransformSearch> search)
        : PointerControl(std::move(setup))
        , _transformSearch(std::move(search)) {}

private:
    Task<bool> ShowPointer(CancellationToken cancellationToken) override;
    void TargetOnTouch() { _targetClicked = true; }
    void EmulateClick();

    const Ref<TransformSearch> _transformSearch;
    bool _targetClicked = false;
};

class MapObjectPointerControl : public PointerControl {
public:
    struct Extras {
        float BacklayerAlpha = 0;        // With one, all but the object is dim, and touches there do nothing.
        Ref<ICompleteCondition> Reached; // Without one, the player has to select the object.
    };
    MapObjectPointerControl(PointerSetup setup, Ref<MapObjectSearch> search, Extras extras)
        : PointerControl(std::move(setup))
        , _search(std::move(search))
        , _extras(std::move(extras)) {}
    Vector3 GetPosition(const MapObject& mapObject) const; // over the object, or below it for an arrow that points up

private:
    bool DimsOthers() const { return _extras.BacklayerAlpha > 0; }
    Task<bool> WaitResult(CancellationToken cancellationToken) override;
    Task<bool> WaitPersistentResult(CancellationToken cancellationToken) override;
    Task<bool> ShowAlone(CancellationToken cancellationToken);
    Task<bool> ShowPointer(CancellationToken cancellationToken) override;
    void DimAllBut(const MapObject& object) const;
    void OnTargetSelect(MapObject& object);
    void SelectTarget();

    const Ref<MapObjectSearch> _search;
    const Extras _extras;
    bool _targetSelected = false;
};

class PositionPointerControl : public PointerControl {
public:
    PositionPointerControl(PointerSetup setup, Vector3 position)
        : PointerControl(std::move(setup))
        , _position(position) {}

private:
    Task<bool> ShowPointer(CancellationToken cancellationToken) override;
    const Vector3 _position;
};

class UIPointerControl : public PointerControl {
public:
    struct Extras {
        Vector2 Offset;
        float BacklayerAlpha = 0; // of what dims all else
        Ref<ICompleteCondition> Completition;
        Ref<IPointerLabel> Label;
        bool LockDragParentScroll = false;
    };
    UIPointerControl(PointerSetup setup, Ref<RectTransformSearch> search, Extras extras)
        : PointerControl(std::move(setup))
        , _search(std::move(search))
        , _extras(std::move(extras)) {}
    ~UIPointerControl() override;

private:
    Task<bool> ShowPointer(CancellationToken cancellationToken) override;
    Task<bool> WaitPersistentResult(CancellationToken cancellationToken) override;
    Task<bool> WaitResult(CancellationToken cancellationToken) override;
    Task<> ShowArrow(CancellationToken cancellationToken);

    const Ref<RectTransformSearch> _search;
    const Extras _extras;
    Handle<UIScrollList> _lockedScroll;
};

} // namespace orvanta

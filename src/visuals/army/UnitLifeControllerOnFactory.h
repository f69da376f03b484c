/*
 * Sends units from the factory to a shared spaceport rectangle and lets them roam there. The place
 * is held by reference, so an UpdateDesc counts from the next point that a unit picks. Altitudes
 * are heights in the world; the agent takes them as offsets from the flying layer of the
 * navigation mesh.
 */
#pragma once

#include "visuals/army/UnitLifeControllerBase.h"

namespace orvanta {

// The rectangle of a spaceport on which units stand. They share it, so that it reaches them when the spaceport moves.
class SpaceportPlaceDesc : public RefCounted {
public:
    void UpdateDesc(const Vector3& position, const Quaternion& rotation, const Rect& unitPlaceRect);
    Vector3 GetRandomPointInWorldSpace() const;

private:
    Vector3 _position;
    Quaternion _rotation;
    Rect _unitPlaceRect;
};

class UnitLifeControllerOnFactory : public UnitLifeControllerBase { // It leaves the gate, and roams the spaceport.
public:
    static constexpr float FlyingNavMeshLayerAltitude = 4, NavMeshDefaultInternalOffset = 0.0666f;
    // First up to 6 within 2 seconds, then within 4 seconds to a random altitude out of
    // VerticalAgentBaseOffsetRange.
    static constexpr float AfterFactoryCreateAltitude = 6, AfterFactoryCreateAltitudeTimelenght = 2,
                           FlyToSpaceportTimelenght = 4;
    // The first holds altitudes, not offsets; the second holds seconds.
    static constexpr Vector2 VerticalAgentBaseOffsetRange{3, 6}, IdleAnimationTimelenghtRange{10, 20};

    ~UnitLifeControllerOnFactory() override;
    void Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType) override;

    // An altitude of 4 is offset 0; 3 gives -1, below the layer.
    static float GetAgentHeightOffsetByAltitude(float altitude) { return altitude - FlyingNavMeshLayerAltitude; }
    void OnCreateFromFactory(Transform& syncTr, CancellationToken token);
    Task<> MoveAndStartRoamingOnSpaceportPlace(Ref<SpaceportPlaceDesc> place);
    void StartRoamingOnSpaceportPlace(Ref<SpaceportPlaceDesc> place);

private:
    Task<> RoamingOnSpaceportPlaceTask(Ref<SpaceportPlaceDesc> place, CancellationToken token);
    Task<> MoveToRandomSpaceportPoint(Ref<SpaceportPlaceDesc> place, CancellationToken token);
    Task<> StartSyncSelfPositionToTransform(Handle<Transform> tr, CancellationToken token);
    Task<> StartSetFlyAltitudeTask(float targetAltitude, float timelenght);

    RunSlot _syncSelfPositionToTransformTask, _setFlyAltitudeTask, _idle;

    BOOST_DESCRIBE_CLASS(UnitLifeControllerOnFactory, (UnitLifeControllerBase), (), (), ())
};

} // namespace orvanta

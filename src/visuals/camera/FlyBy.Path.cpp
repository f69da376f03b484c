/*
 * Holds the recorded camera path as nine parallel curves, one for each component of a Waypoint,
 * keyed in milliseconds. The path is loaded from a JSON text, sampled by GetWaypoint and put on
 * the camera by ToTime, which Fly calls once a frame. The editing methods apply an edit to all the
 * curves together, and SnapAnimationCurves writes them back in the form in which they were read.
 */
#include "visuals/camera/FlyBy.h"

#include "engine/base/text/Json.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "sync/records/Waypoint.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

struct CKeyFrame {
    float time = 0, val = 0, inTangent = 0, outTangent = 0;
    int32_t tangentMode = 0;
};
BOOST_DESCRIBE_STRUCT(CKeyFrame, (), (time, val, inTangent, outTangent, tangentMode))

struct StoredCurves {
    std::vector<std::vector<CKeyFrame>> list;
};
BOOST_DESCRIBE_STRUCT(StoredCurves, (), (list))

int32_t KeyAt(const AnimationCurve& curve, float time) { // -1: there is none
    const std::vector<CurveKey>& keys = curve.Keys();
    const auto found = std::find_if(keys.begin(), keys.end(), [time](const CurveKey& key) { return key.Time == time; });
    return found == keys.end() ? -1 : int32_t(found - keys.begin());
}

} // namespace

void FlyBy::CreateCameraAnimationCurves() {
    const TextAsset* text = Resources::Load<TextAsset>("Waypoints");
    if (!text) throw InvalidOperationError("The text \"Waypoints\" is missing");
    // Text that cannot be read becomes an empty list, which the count below then rejects.
    const StoredCurves stored = Json::ReadRecord<StoredCurves>(text->Text()).value_or(StoredCurves());
    if (stored.list.size() != NUMBER_OF_CURVES) throw FormatError("The text \"Waypoints\" needs nine curves");
    for (const std::vector<CKeyFrame>& keys : stored.list) {
        AnimationCurve& curve = Curves.emplace_back();
        for (const CKeyFrame& key : keys)
            curve.AddKey({key.time, key.val, key.inTangent, key.outTangent, key.tangentMode});
    }
    // The first curve sets the length for the whole path.
    time = Maths::ToLong(Curves[0].Length());
    // This moves the camera, so _gameCamera must be set before the curves are loaded.
    ToTime(1, /*isMilliseconds=*/true);
}

std::string FlyBy::SnapAnimationCurves() const {
    StoredCurves stored;
    for (const AnimationCurve& curve : Curves) {
        std::vector<CKeyFrame>& keys = stored.list.emplace_back();
        for (const CurveKey& key : curve.Keys())
            keys.push_back({key.Time, key.Value, key.InTangent, key.OutTangent, key.TangentMode});
    }
    return Json::WriteRecord(stored);
}

Waypoint FlyBy::GetWaypoint(int64_t at) const {
    Waypoint waypoint;
    for (size_t i = 0; i < Curves.size(); ++i) waypoint.targets[i] = Curves[i].Evaluate(float(at));
    return waypoint;
}

void FlyBy::ToTime(float at, bool isMilliseconds) {
    // The curves count in milliseconds, so 2.5 seconds become 2500.
    Track::SetCameraToTheTargetPosition(*_gameCamera, GetWaypoint(Maths::ToLong(isMilliseconds ? at : at * 1000)));
}

Routine FlyBy::Fly() {
    // The division leaves whole seconds.
    const float start = Time::Now(), end = start + float(time / 1000);
    for (; Time::Now() < end; co_yield {}) ToTime(Time::Now() - start, /*isMilliseconds=*/false);
}

void FlyBy::InsertWaypoint(float at, const Waypoint& waypoint) {
    for (size_t i = 0; i < Curves.size(); ++i) {
        int32_t index = KeyAt(Curves[i], at);
        if (index < 0) index = Curves[i].AddKey(at, waypoint.targets[i]);
        // The key is copied and only its value changed, so an existing key keeps its tangents, and
        // a time that has a key gets no second one.
        CurveKey key = Curves[i].Keys()[index];
        key.Value = waypoint.targets[i];
        Curves[i].MoveKey(index, key);
    }
}

void FlyBy::SnapWaypoint(const Waypoint& waypoint) {
    InsertWaypoint(step, waypoint);
    // Starting from 0, successive snaps land at 0, 2000, 4000 and so on.
    step += 2000;
}

void FlyBy::DeleteKey(float at) {
    for (AnimationCurve& curve : Curves)
        if (const int32_t index = KeyAt(curve, at); index >= 0) curve.RemoveKey(index);
}

// Two equal waypoints at the ends make a path that stands still until others are inserted.
void FlyBy::Reinit(float length) {
    for (AnimationCurve& curve : Curves) curve = {};
    const Waypoint now = CameraPlayer::GetCurrentWaypoint(*_gameCamera);
    InsertWaypoint(0, now);
    InsertWaypoint(length, now);
}

float FlyBy::StartTime() const {
    float first = 0;
    for (const AnimationCurve& curve : Curves)
        if (!curve.IsEmpty()) first = std::min(first, curve.Keys().front().Time);
    return first;
}

float FlyBy::EndTime() const {
    float last = 0;
    // The curves may end at different times, so the latest end counts.
    for (const AnimationCurve& curve : Curves) last = std::max(last, curve.Length());
    return last;
}

} // namespace orvanta

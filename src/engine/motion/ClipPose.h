#pragma once
// From the curves of clips to the values below one object.
#include "engine/base/Maths.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/ObjectClass.h"

namespace orvanta {

class Renderer;
class Transform;

enum class Driven : uint8_t { Position, Turn, Scale, Active, Enabled, MaterialNumber, MaterialVector, Field };

// The curves of a clip that drive the parts of one value: x, y and z of a position.
struct ClipTrack {
    std::string Path, Component, Member;
    Driven What = Driven::Field;
    std::array<AnimationCurve, 4> Curves; // those without keys drive nothing
};

struct ClipPlan {
    explicit ClipPlan(const std::vector<ClipCurve>& curves);
    // Once for the clip, and once for each method.
    void ReportMissing(const ClipTrack& track, const AnimationClip& clip, const SceneObject& object) const;
    void ReportUnheard(std::string_view method, const AnimationClip& clip, const SceneObject& object) const;

    std::vector<ClipTrack> Tracks;

private:
    mutable bool _reported = false;
    mutable std::set<std::string, std::less<>> _unheard;
};

// Sets a field of a component, described like those that clips drive; false when it has no such number.
bool SetNumber(Object& target, std::string_view field, float value);

// Which values a set of clips drives, each named once: shared by all objects that play them.
struct PosePlan {
    explicit PosePlan(std::span<const Handle<AnimationClip>> clips);
    struct Binding { // of a track
        int32_t Slot;
        const ClipTrack* Track;
    };
    struct BoundClip {
        Handle<AnimationClip> Clip;
        std::shared_ptr<const ClipPlan> Plan; // keeps the tracks
        std::vector<Binding> Bindings;
    };
    struct Target {
        const ClipTrack* Track;
        size_t Clip; // the first that drives it
    };
    std::vector<BoundClip> Clips;
    std::vector<Target> Targets; // one for each slot
};

using PoseValue = std::array<float, 4>; // of a turn: a quaternion

// The values that some clips drive below one object, looked up once.
class ClipPose {
public:
    ClipPose(SceneObject& object, std::shared_ptr<const PosePlan> plan); // remembers the values as they are
    void Show(size_t clip, float time);
    // `share` of the way from one clip, or from the held values, to the other one.
    void Blend(std::optional<size_t> from, float fromTime, size_t to, float toTime, float share);
    void Hold();    // the present values, as the start of a blend
    void Restore(); // the values from before the first Show

private:
    struct Slot { // one driven value of one target
        Driven What = Driven::Field;
        Handle<Object> Target;
        int32_t Property = 0; // of a material
        const ObjectClass::Field* Field = nullptr;
        PoseValue First{}, Held{}, Mixed{};
        Vector3 Angles; // written last: turns read back from a rotation are ambiguous
        Quaternion Written{0, 0, 0, 0};
        uint32_t Mark = 0;
    };
    static bool Find(SceneObject& object, const ClipTrack& track, Slot& slot);
    static PoseValue Read(const Slot& slot);
    static PoseValue ReadMaterial(const Renderer& renderer, const Slot& slot);
    static void WriteMaterial(Renderer& renderer, const Slot& slot, const PoseValue& value);
    static void Write(Slot& slot, const PoseValue& value);
    static PoseValue ValueAt(Slot& slot, const ClipTrack& track, float time);
    static PoseValue Mix(const Slot& slot, const PoseValue& from, const PoseValue& to, float share);

    std::shared_ptr<const PosePlan> _plan;
    std::vector<Slot> _slots;
    uint32_t _mark = 0;
};

} // namespace orvanta

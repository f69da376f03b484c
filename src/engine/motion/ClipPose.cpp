/*
 * Writes the values of clips into the objects they drive. ClipPlan groups a clip's curves into
 * tracks, one for each member; PosePlan merges the tracks of several clips into one list of
 * targets; ClipPose finds these targets under one object and keeps a slot for each. Show writes
 * one clip and Blend mixes two, both taking their values from ValueAt. Values travel as PoseValue,
 * four floats whatever the type of the target, and Read and Write translate by the slot's kind.
 */
#include "engine/motion/ClipPose.h"

#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

// "LocalPosition.x" is part 0 of "LocalPosition".
std::pair<std::string_view, int32_t> SplitMember(std::string_view member) {
    // The letters repeat after four, so x and r are both part 0, and a, at place 7, is part 3. Any
    // other ending leaves the name whole, as part 0.
    if (member.size() > 2 && member[member.size() - 2] == '.') {
        size_t part = std::string_view("xyzwrgba").find(member.back());
        if (part != std::string_view::npos) return {member.substr(0, member.size() - 2), int32_t(part % 4)};
    }
    return {member, 0};
}

Driven DrivenBy(std::string_view component, std::string_view member, bool isPart) {
    // Material comes first, so that a shader property with a name like "Enabled" is not taken for
    // the switch of a component.
    if (component == "Material") return isPart ? Driven::MaterialVector : Driven::MaterialNumber;
    if (member == "Enabled") return Driven::Enabled;
    if (component == "SceneObject" && member == "Active") return Driven::Active;
    if (component == "Transform" || component == "RectTransform") {
        if (member == "LocalPosition") return Driven::Position;
        if (member == "LocalEuler") return Driven::Turn;
        if (member == "LocalScale") return Driven::Scale;
    }
    return Driven::Field;
}

Component* FindComponent(SceneObject& node, std::string_view name) {
    const ObjectClass* wanted = ObjectClass::Named(name);
    for (Component* component : node.GetComponents<Component>()) {
        const ObjectClass& type = ObjectClass::Of(*component);
        // A base class's name also finds a component derived from it; the first match in the
        // object's order is taken.
        if (type.Name == name || (wanted && type.IsA(*wanted->Type))) return component;
    }
    return nullptr;
}

// Numbers as they lie in a field of some type; false for a type that has none.
template <class T, int Count> bool CopyFloats(void* field, float* numbers, bool write) {
    // The bytes are copied as they lie, so the type must consist of exactly Count floats without
    // padding.
    static_assert(sizeof(T) == Count * sizeof(float));
    if (write)
        std::memcpy(field, numbers, sizeof(T));
    else
        std::memcpy(numbers, field, sizeof(T));
    return true;
}

// Curves give floats, so a bool turns true from 0.5 on and whole numbers are rounded: 2.7 becomes
// 3. The test for bool must precede the one for integral types, since bool is one of them.
template <class T> bool CopyNumber(void* field, float* numbers, bool write) {
    T& value = *static_cast<T*>(field);
    if (!write)
        numbers[0] = float(value);
    else if constexpr (std::is_same_v<T, bool>)
        value = numbers[0] >= 0.5f;
    else if constexpr (std::is_integral_v<T>)
        value = T(Maths::RoundToInt(numbers[0]));
    else
        value = numbers[0];
    return true;
}

using CopyNumbers = bool (*)(void*, float*, bool);

// Null marks a type that clips cannot drive, and whoever binds a field has to ask this first:
// ReadNumbers and WriteNumbers call the result unchecked.
CopyNumbers CopierOf(const std::type_info& type) {
    static const std::pair<const std::type_info*, CopyNumbers> known[] = {
        {&typeid(float), &CopyNumber<float>},
        {&typeid(int32_t), &CopyNumber<int32_t>},
        {&typeid(bool), &CopyNumber<bool>},
        {&typeid(double), &CopyNumber<double>},
        {&typeid(Vector2), &CopyFloats<Vector2, 2>},
        {&typeid(Vector3), &CopyFloats<Vector3, 3>},
        {&typeid(Vector4), &CopyFloats<Vector4, 4>},
        {&typeid(Color), &CopyFloats<Color, 4>},
        {&typeid(Quaternion), &CopyFloats<Quaternion, 4>},
        {&typeid(Rect), &CopyFloats<Rect, 4>}};
    for (const auto& [known, copier] : known) {
        // Compares what the pointers refer to, because one type may have more than one type_info
        // object.
        if (*known == type) return copier;
    }
    return nullptr;
}

void ReadNumbers(const ObjectClass::Field& field, Object& target, PoseValue& into) {
    CopyNumbers copy = CopierOf(*field.Kind->Type);
    field.With(target, ObjectClass::Access::Read, [&](void* value) { copy(value, into.data(), false); });
}

void WriteNumbers(const ObjectClass::Field& field, Object& target, PoseValue from) {
    CopyNumbers copy = CopierOf(*field.Kind->Type);
    field.With(target, ObjectClass::Access::Write, [&](void* value) { copy(value, from.data(), true); });
}

// The cast is unchecked and relies on Find, which puts a Transform into each slot of kind
// Position, Turn or Scale.
Transform& NodeOf(Object* target) {
    return *static_cast<Transform*>(target);
}

// One block serves all reads and writes of materials, so what it holds lasts until the next
// GetPropertyBlock into it.
PropertyBlock& Scratch() {
    static Ref<PropertyBlock> block = New<PropertyBlock>();
    return *block;
}

PoseValue ToPose(const Vector3& v) {
    return {v.x, v.y, v.z, 0};
}
PoseValue ToPose(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
Vector3 ToVector(const PoseValue& value) {
    return {value[0], value[1], value[2]};
}
Quaternion ToTurn(const PoseValue& value) {
    return {value[0], value[1], value[2], value[3]};
}

} // namespace

// Sets a whole field, with no part in the name: of a field with several numbers the first becomes
// the value and the rest 0. False means that there is no such field or that its type holds no
// numbers.
bool SetNumber(Object& target, std::string_view name, float value) {
    const ObjectClass::Field* field = ObjectClass::Of(target).FindField(name);
    if (!field || !CopierOf(*field->Kind->Type)) return false;
    WriteNumbers(*field, target, {value});
    return true;
}

// Curves for "LocalPosition.x" and "LocalPosition.y" end up in one track as parts 0 and 1, so the
// member is written once. Of two curves for the same part the later one stays.
ClipPlan::ClipPlan(const std::vector<ClipCurve>& curves) {
    for (const ClipCurve& curve : curves) {
        auto [member, part] = SplitMember(curve.Member);
        auto same = std::find_if(Tracks.begin(), Tracks.end(), [&, wanted = member](const ClipTrack& track) {
            return track.Path == curve.Path && track.Component == curve.Component && track.Member == wanted;
        });
        if (same == Tracks.end()) {
            // The member is shorter than the curve's own name just when a part was cut off, which
            // tells a vector of a material from a number.
            Driven what = DrivenBy(curve.Component, member, member.size() < curve.Member.size());
            Tracks.push_back({curve.Path, curve.Component, std::string(member), what});
            // The push may have moved the tracks, so the iterator is taken anew.
            same = Tracks.end() - 1;
        }
        same->Curves[part] = curve.Curve;
    }
}

void ClipPlan::ReportMissing(const ClipTrack& track, const AnimationClip& clip, const SceneObject& object) const {
    // One warning per plan, however many targets or objects lack something; otherwise each new
    // ClipPose would repeat it.
    if (std::exchange(_reported, true)) return;
    Log::Write(LogKind::Warning, &object, "The clip \"{0}\" drives {1}.{2} of \"{3}\", which \"{4}\" does not have",
               clip.Name(), track.Component, track.Member, track.Path, object.Path());
}

void ClipPlan::ReportUnheard(std::string_view method, const AnimationClip& clip, const SceneObject& object) const {
    // Remembered by method, so each unheard name is told once per plan, not at every pass of the
    // event.
    if (!_unheard.emplace(method).second) return;
    Log::Write(LogKind::Warning, &object, "The clip \"{0}\" calls \"{1}\", which no component of \"{2}\" has",
               clip.Name(), method, object.Path());
}

PosePlan::PosePlan(std::span<const Handle<AnimationClip>> clips) {
    for (const Handle<AnimationClip>& handle : clips) {
        BoundClip& bound = Clips.emplace_back();
        // An empty handle keeps its empty entry, so that clip indices match the list passed in.
        if (!handle) continue;
        bound.Clip = handle;
        bound.Plan = handle->Plan();
        for (const ClipTrack& track : bound.Plan->Tracks) {
            auto same = std::find_if(Targets.begin(), Targets.end(), [&](const Target& target) {
                return target.Track->Path == track.Path && target.Track->Component == track.Component &&
                       target.Track->Member == track.Member && target.Track->What == track.What;
            });
            // For a new target, the distance to the end is the index it gets from the push on the
            // next line, so the two lines must keep this order. The binding points into the plan's
            // tracks, which therefore have to stay where they are.
            bound.Bindings.push_back({int32_t(same - Targets.begin()), &track});
            // Records the first clip that drives the target, so that a warning can name it.
            if (same == Targets.end()) Targets.push_back({&track, Clips.size() - 1});
        }
    }
}

ClipPose::ClipPose(SceneObject& object, std::shared_ptr<const PosePlan> plan) : _plan(std::move(plan)) {
    _slots.resize(_plan->Targets.size());
    for (size_t i = 0; i < _slots.size(); ++i) {
        const PosePlan::Target& target = _plan->Targets[i];
        if (Find(object, *target.Track, _slots[i])) {
            // Taken at construction, before this pose has written anything; it is what Restore
            // brings back.
            _slots[i].First = Read(_slots[i]);
        } else {
            // Find may have set the target and failed afterwards, on a field of an unsuitable
            // type. An empty target makes the other methods pass over the slot.
            _slots[i].Target = {};
            const PosePlan::BoundClip& clip = _plan->Clips[target.Clip];
            if (clip.Clip) clip.Plan->ReportMissing(*target.Track, *clip.Clip, object);
        }
    }
}

// An empty path means the object itself. The kind of the track decides what the slot points to: a
// Transform, a SceneObject, a Renderer or another component. Read and Write cast the target back
// by that same kind.
bool ClipPose::Find(SceneObject& object, const ClipTrack& track, Slot& slot) {
    Transform* node = track.Path.empty() ? &object.GetTransform() : object.GetTransform().FindChild(track.Path);
    if (!node) return false;
    slot.What = track.What;
    switch (track.What) {
    case Driven::Position:
    case Driven::Turn:
    case Driven::Scale:
        slot.Target = node;
        return true;
    case Driven::Active:
        slot.Target = &node->GetSceneObject();
        return true;
    case Driven::MaterialNumber:
    case Driven::MaterialVector:
        slot.Target = node->GetComponent<Renderer>();
        slot.Property = Shader::PropertyId(track.Member);
        return !!slot.Target;
    case Driven::Enabled:
        slot.Target = FindComponent(node->GetSceneObject(), track.Component);
        return !!slot.Target;
    case Driven::Field:
        break;
    }
    Component* component = FindComponent(node->GetSceneObject(), track.Component);
    if (!component) return false;
    slot.Target = component;
    slot.Field = ObjectClass::Of(*component).FindField(track.Member);
    return slot.Field && CopierOf(*slot.Field->Kind->Type);
}

// What covers the material's own value on this renderer, else that value.
PoseValue ClipPose::ReadMaterial(const Renderer& renderer, const Slot& slot) {
    renderer.GetPropertyBlock(Scratch());
    const ShaderValues& values = Scratch().Values();
    Handle<Material> material = renderer.SharedMaterial();
    if (slot.What == Driven::MaterialNumber) {
        if (const float* value = values.FindFloat(slot.Property)) return {*value};
        return {material ? material->GetFloat(slot.Property) : 0};
    }
    const Vector4* found = values.FindVector(slot.Property);
    Vector4 value = found ? *found : material ? material->GetVector(slot.Property) : Vector4{};
    return {value.x, value.y, value.z, value.w};
}

void ClipPose::WriteMaterial(Renderer& renderer, const Slot& slot, const PoseValue& value) {
    // The renderer's present block is fetched first, so that setting one property does not lose
    // the others in it.
    renderer.GetPropertyBlock(Scratch());
    if (slot.What == Driven::MaterialNumber)
        Scratch().SetFloat(slot.Property, value[0]);
    else
        Scratch().SetVector(slot.Property, {value[0], value[1], value[2], value[3]});
    renderer.SetPropertyBlock(&Scratch());
}

PoseValue ClipPose::Read(const Slot& slot) {
    Object* target = slot.Target.Get();
    // The target may have been destroyed since it was found; it then reads as zeros, and Write
    // does nothing.
    if (!target) return {};
    switch (slot.What) {
    case Driven::Position:
        return ToPose(NodeOf(target).LocalPosition());
    case Driven::Turn:
        return ToPose(NodeOf(target).LocalRotation());
    case Driven::Scale:
        return ToPose(NodeOf(target).LocalScale());
    case Driven::Active:
        return {static_cast<SceneObject*>(target)->ActiveSelf() ? 1.0f : 0};
    case Driven::Enabled:
        return {static_cast<Component*>(target)->Enabled() ? 1.0f : 0};
    case Driven::MaterialNumber:
    case Driven::MaterialVector:
        return ReadMaterial(*static_cast<Renderer*>(target), slot);
    case Driven::Field:
        break;
    }
    PoseValue value{};
    ReadNumbers(*slot.Field, *target, value);
    return value;
}

void ClipPose::Write(Slot& slot, const PoseValue& value) {
    Object* target = slot.Target.Get();
    if (!target) return;
    switch (slot.What) {
    case Driven::Position:
        return NodeOf(target).SetLocalPosition(ToVector(value));
    case Driven::Turn:
        NodeOf(target).SetLocalRotation(ToTurn(value));
        // Read back instead of copying the value, since ValueAt compares bits with what the
        // transform holds to see whether someone else has turned it.
        slot.Written = NodeOf(target).LocalRotation();
        return;
    case Driven::Scale:
        return NodeOf(target).SetLocalScale(ToVector(value));
    case Driven::Active:
        return static_cast<SceneObject*>(target)->SetActive(value[0] >= 0.5f);
    case Driven::Enabled:
        return static_cast<Component*>(target)->SetEnabled(value[0] >= 0.5f);
    case Driven::MaterialNumber:
    case Driven::MaterialVector:
        return WriteMaterial(*static_cast<Renderer*>(target), slot, value);
    case Driven::Field:
        return WriteNumbers(*slot.Field, *target, value);
    }
}

// What the clip says at that time; parts without a curve stay as they are.
PoseValue ClipPose::ValueAt(Slot& slot, const ClipTrack& track, float time) {
    bool isTurn = slot.What == Driven::Turn;
    // Depends on the order of Driven: Position, Turn and Scale must come before all kinds with
    // four parts.
    int parts = slot.What <= Driven::Scale ? 3 : 4;
    PoseValue value{};
    bool whole = std::all_of(track.Curves.begin(), track.Curves.begin() + parts,
                             [](const AnimationCurve& curve) { return !curve.IsEmpty(); });
    if (isTurn && !whole) {
        auto* transform = static_cast<Transform*>(slot.Target.Get());
        // Many angles describe the same turn, so reading them back from the rotation could make
        // the parts without a curve jump. The angles of the last evaluation are kept unless the
        // rotation has changed since this slot wrote it. With angles 10, 0, 0 and a curve for y
        // alone that gives 30, the result is 10, 30, 0.
        if (transform && !SameBits(transform->LocalRotation(), slot.Written)) slot.Angles = transform->LocalEuler();
        value = ToPose(slot.Angles);
    } else if (!whole && slot.What != Driven::Active && slot.What != Driven::Enabled) {
        value = Read(slot);
    }
    for (int part = 0; part < parts; ++part) {
        if (!track.Curves[part].IsEmpty()) value[part] = track.Curves[part].Evaluate(time);
    }
    if (!isTurn) return value;
    slot.Angles = ToVector(value);
    return ToPose(FromEuler(slot.Angles));
}

// Turns go along the arc between the two rotations. Switches take the new clip's value from the
// start of the blend, since they have no middle. Other numbers go in a straight line: from 2 to 6
// at a share of 0.25 gives 3.
PoseValue ClipPose::Mix(const Slot& slot, const PoseValue& from, const PoseValue& to, float share) {
    if (slot.What == Driven::Turn) return ToPose(Slerp(ToTurn(from), ToTurn(to), share));
    if (slot.What == Driven::Active || slot.What == Driven::Enabled) return to;
    PoseValue mixed;
    for (size_t i = 0; i < mixed.size(); ++i) mixed[i] = from[i] + (to[i] - from[i]) * share;
    return mixed;
}

void ClipPose::Show(size_t index, float time) {
    if (!_plan->Clips[index].Clip) return;
    for (const PosePlan::Binding& binding : _plan->Clips[index].Bindings) {
        Slot& slot = _slots[binding.Slot];
        if (slot.Target) Write(slot, ValueAt(slot, *binding.Track, time));
    }
}

// Values of the former clip are gathered first, then the next clip's are mixed in and written, and
// last come those that the former clip alone drives. Without a former clip, or for a slot it does
// not drive, the mix starts from Held, so Hold has to be called before the blend begins.
void ClipPose::Blend(std::optional<size_t> fromIndex, float fromTime, size_t toIndex, float toTime, float share) {
    bool from = fromIndex && _plan->Clips[*fromIndex].Clip;
    // A new number for each blend makes marks left by earlier ones invalid without a pass over all
    // slots.
    uint32_t mark = ++_mark;
    if (from) {
        for (const PosePlan::Binding& binding : _plan->Clips[*fromIndex].Bindings) {
            Slot& slot = _slots[binding.Slot];
            slot.Mixed = ValueAt(slot, *binding.Track, fromTime);
            slot.Mark = mark;
        }
    }
    if (_plan->Clips[toIndex].Clip) {
        for (const PosePlan::Binding& binding : _plan->Clips[toIndex].Bindings) {
            Slot& slot = _slots[binding.Slot];
            // If the former clip gave 0 and the next gives 10, a share of 0.5 writes 5. A slot
            // that only the next clip drives, held at 0 and going to 4, gets 2.
            const PoseValue& start = slot.Mark == mark ? slot.Mixed : slot.Held;
            PoseValue mixed = Mix(slot, start, ValueAt(slot, *binding.Track, toTime), share);
            Write(slot, mixed);
            // Marks the slot as done, so the last loop does not overwrite the mix with the former
            // clip's plain value.
            slot.Mark = 0;
        }
    }
    if (!from) return;
    // These are what the former clip alone drives.
    for (const PosePlan::Binding& binding : _plan->Clips[*fromIndex].Bindings) {
        Slot& slot = _slots[binding.Slot];
        // Written at full strength, not faded by the share.
        if (slot.Mark == mark) Write(slot, slot.Mixed);
    }
}

// Takes the values as they are now, with whatever the last pose or other code left there, as the
// start for a later Blend.
void ClipPose::Hold() {
    for (Slot& slot : _slots) slot.Held = Read(slot);
}

// First is kept, so this can be repeated. For a turn it writes the stored rotation itself, with no
// detour through angles.
void ClipPose::Restore() {
    for (Slot& slot : _slots) Write(slot, slot.First);
}

} // namespace orvanta

/*
 * Takes components through creation, enabling, start, frame callbacks and ending, and keeps the
 * scenes they live in. A change of activity first marks the whole tree and gathers its components,
 * then calls them in passes: EngineSwitched before OnCreate and OnEnable on the way up, after
 * OnDisable on the way down. Show and Hide keep the two lists that the frame callbacks run from.
 * Condemn marks and queues an object; EndDestroyed later runs the closing callbacks and cuts its
 * links.
 */
#include "engine/scene/Lifecycle.h"

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/ObjectClass.h"

namespace orvanta {

// The components with one of the two frame callbacks, in the order in which they became enabled.
struct Lifecycle::Steps {
    // The field of the component that holds its place in Items, or a negative number when it is in
    // none; it lets Remove work without a search.
    int32_t Component::*Slot;
    std::vector<Component*> Items;
    // The number of empty places that Close has yet to take out.
    int32_t Gaps = 0;
    bool IsRunning = false;

    void Add(Component& component) {
        if (component.*Slot >= 0) return;
        component.*Slot = int32_t(Items.size());
        Items.push_back(&component);
    }
    void Remove(Component& component) {
        if (component.*Slot < 0) return;
        // The place is emptied, not erased: Run may be walking the list by index, and the slots of
        // the others must stay right.
        Items[size_t(component.*Slot)] = nullptr;
        component.*Slot = -1;
        ++Gaps;
    }
    void Close() {
        if (Gaps == 0) return;
        std::erase(Items, nullptr);
        // Places have moved: with B gone from A, B, C, the slot of C goes from 2 to 1.
        for (size_t i = 0; i < Items.size(); ++i) Items[i]->*Slot = int32_t(i);
        Gaps = 0;
    }
};

struct Lifecycle::Condemned {
    // The reference keeps the object alive until its turn in EndDestroyed.
    Ref<Object> What;
    Ref<SceneObject> Of; // a component that goes alone
};

namespace {

// Never freed: objects that outlive main would look for them.
template <class T> T& Lasting() {
    // There is one instance for each type, so the type alone says which state is meant.
    static T& one = *new T;
    return one;
}

struct Worlds {
    std::vector<Ref<Scene>> Loaded;
    // Templates stays out of Loaded, so walks over the loaded scenes do not meet it.
    Ref<Scene> Kept, Templates;
    // Not an owner; End clears it when that scene ends.
    Scene* Active = nullptr;
};

struct Starts {
    // Waiting for OnStart, in the order of being shown. A component that ended meanwhile leaves a
    // null.
    std::vector<Component*> Due;
    std::vector<Ref<Component>> Replaced;
};

struct Panels {
    std::vector<Component*> Shown;
};

} // namespace

Lifecycle::Steps& Lifecycle::FrameSteps() {
    static Steps& steps = *new Steps{&Component::_frameSlot, {}};
    return steps;
}

Lifecycle::Steps& Lifecycle::LateFrameSteps() {
    static Steps& steps = *new Steps{&Component::_lateFrameSlot, {}};
    return steps;
}

uint32_t Lifecycle::HashOf(std::string_view name) {
    uint32_t hash = 2166136261u;
    // This is 32-bit FNV-1a. The cast keeps bytes above 127 from being extended with their sign,
    // and an empty name gives 0 instead of the start value.
    for (const char c : name) hash = (hash ^ uint8_t(c)) * 16777619u;
    return name.empty() ? 0 : hash;
}

// Scenes

Ref<Scene> Lifecycle::MakeScene(std::string_view name) {
    Scene& scene = NewObject<Scene>();
    scene.SetName(name);
    return Ref<Scene>(&scene);
}

std::vector<Ref<Scene>>& Lifecycle::LoadedScenes() {
    // Makes sure that the kept scene is in the list before anyone walks it.
    KeptScene();
    return Lasting<Worlds>().Loaded;
}

Scene& Lifecycle::KeptScene() {
    auto& worlds = Lasting<Worlds>();
    if (!worlds.Kept) {
        worlds.Kept = MakeScene("Kept");
        worlds.Kept->_isLoaded = true;
        // This scene stays the last one.
        worlds.Loaded.push_back(worlds.Kept);
    }
    return *worlds.Kept;
}

Scene& Lifecycle::TemplateScene() {
    auto& worlds = Lasting<Worlds>();
    if (!worlds.Templates) {
        worlds.Templates = MakeScene("Templates");
        worlds.Templates->_holdsTemplates = true;
    }
    return *worlds.Templates;
}

Scene& Lifecycle::ActiveScene() {
    auto& worlds = Lasting<Worlds>();
    if (!worlds.Active) {
        const Ref<Scene> scene = MakeScene("Start");
        scene->_isLoaded = true;
        // At the front, as the kept scene has to stay last.
        LoadedScenes().insert(LoadedScenes().begin(), scene);
        worlds.Active = scene.get();
    }
    return *worlds.Active;
}

void Lifecycle::SetActiveScene(Scene* scene) {
    Lasting<Worlds>().Active = scene;
}

void Lifecycle::ForgetScenes() {
    auto& worlds = Lasting<Worlds>();
    // The list is taken out first, because ending a scene erases it from Loaded. The kept and the
    // active scene are made anew when next asked for; the templates stay.
    const std::vector<Ref<Scene>> scenes = std::exchange(worlds.Loaded, {});
    for (const Ref<Scene>& scene : scenes) Condemn(*scene);
    EndDestroyed();
    worlds.Kept = nullptr;
    worlds.Active = nullptr;
}

void Lifecycle::Wake(Scene& scene) {
    // A copy, since callbacks may add or move roots. The first loop wakes every root before the
    // second runs any callback, so none of them finds a sibling still asleep.
    const std::vector<Transform*> roots = scene._roots;
    for (Transform* root : roots) root->_object->_isAsleep = false;
    for (Transform* root : roots)
        if (root->_object) Refresh(*root->_object);
}

Container* Lifecycle::ServicesOf(const SceneObject& object) {
    // The object's own scene goes first, then the first loaded scene that has a container; null
    // when there is none.
    if (const Scene& own = object.GetScene(); own._container) return own._container.get();
    for (const Ref<Scene>& scene : LoadedScenes())
        if (scene->_container) return scene->_container.get();
    return nullptr;
}

void Lifecycle::SetAssets(SceneObject& top, const Ref<RefCounted>& assets) {
    // AllBelow starts with the node itself, so the top gets the reference too.
    for (Transform* node : top._transform->AllBelow()) node->_object->_assets = assets;
}

// Activity

void Lifecycle::ReportFailure(const Component& component, const char* callback) {
    const std::string place = component._object ? component._object->Path() : std::string("an ended object");
    const std::string text = place + ": " + std::string(component._class->Name) + "." + callback + " failed";
    // Must run while the exception is being handled: current_exception becomes the cause within
    // the new error.
    Log::Write(std::make_exception_ptr(Error(text, std::current_exception())), &component);
}

void Lifecycle::Switch(Component& component, bool on) {
    // Set before the call, so that a nested switch from inside the callback does not repeat it.
    component._switchedOn = on;
    Guard(component, "EngineSwitched", [&] { component.EngineSwitched(on); });
}

void Lifecycle::SetActiveBelow(SceneObject& object, bool active, std::vector<Component*>& changed) {
    // A branch that already has the wanted state is not entered, and its components are not
    // reported as changed.
    if (object._active == active) return;
    object._active = active;
    // Adds 1 when the object becomes active and 0 when it becomes inactive, so it counts
    // activations only.
    object._activations += active;
    for (const Ref<Component>& component : object._components) changed.push_back(component.get());
    // A child follows its parent down, but up only if its own flag is set and it is not ending.
    for (Transform* child : object._transform->_children)
        SetActiveBelow(*child->_object, active && child->_object->_activeSelf && !child->_object->_isEnding, changed);
}

void Lifecycle::Refresh(SceneObject& top) {
    if (top._isEnding || !top._transform) return;
    const Transform* parent = top._transform->_parent;
    // A root has no parent to ask: it counts as active above when it is in a scene, that scene
    // holds no templates, and the root is awake.
    const bool isAboveActive =
        parent ? parent->_object->_active : top._scene && !top._scene->_holdsTemplates && !top._isAsleep;
    const bool active = top._activeSelf && isAboveActive;
    if (active == top._active) return;
    // Gathered before any callback runs, so each callback sees the whole tree in its new state.
    std::vector<Component*> changed;
    SetActiveBelow(top, active, changed);
    if (active)
        SwitchOn(changed);
    else
        SwitchOff(changed, true);
}

void Lifecycle::SwitchOn(std::span<Component* const> components) {
    // Every engine side is on before the first OnCreate, which may already use its neighbours.
    for (Component* component : components) {
        if (component->_switchedOn || !component->IsActiveAndEnabled()) continue;
        Switch(*component, true);
    }
    // A callback may switch anything off again, so each one is asked anew.
    for (Component* component : components) {
        if (!component->_object || !component->_object->_active || component->_isEnding) continue;
        // Create does not ask whether the component is enabled, but Show does: a disabled one on
        // an active object gets OnCreate now and OnEnable later.
        Create(*component);
        Show(*component);
    }
}

void Lifecycle::SwitchOff(std::span<Component* const> components, bool stopRoutines) {
    // The reverse of SwitchOn: all OnDisable calls come first, while the engine sides are still
    // on.
    for (Component* component : components) {
        if (!component->IsActiveAndEnabled()) Hide(*component);
        // Asked again after Hide, whose callback may have made the object active once more.
        if (stopRoutines && component->_routines && component->_object && !component->_object->_active)
            component->_routines->StopAll();
    }
    for (Component* component : components) {
        if (!component->_switchedOn || component->IsActiveAndEnabled()) continue;
        Switch(*component, false);
    }
}

void Lifecycle::Create(Component& component) {
    if (component._created) return;
    // Set first, so that OnCreate runs once even if it causes another switch or fails.
    component._created = true;
    Guard(component, "OnCreate", [&] { component.OnCreate(); });
}

void Lifecycle::Show(Component& component) {
    if (component._shown || !component.IsActiveAndEnabled()) return;
    component._shown = true;
    const uint32_t callbacks = component._class->Callbacks;
    // _awaitsStart prevents a second entry in Due when the component is hidden and shown again
    // before its start.
    if (!component._started && !component._awaitsStart && callbacks & ObjectClass::Start) {
        component._awaitsStart = true;
        Lasting<Starts>().Due.push_back(&component);
    }
    // The lists are joined before OnEnable, so a component that disables itself in there is taken
    // out again by Hide.
    if (callbacks & ObjectClass::Frame) FrameSteps().Add(component);
    if (callbacks & ObjectClass::LateFrame) LateFrameSteps().Add(component);
    if (callbacks & ObjectClass::Panel) Lasting<Panels>().Shown.push_back(&component);
    Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

void Lifecycle::Hide(Component& component) {
    if (!component._shown) return;
    component._shown = false;
    // Does nothing for a component that is not in the list. An entry in Due stays, and RunStarts
    // skips it.
    FrameSteps().Remove(component);
    LateFrameSteps().Remove(component);
    if (component._class->Callbacks & ObjectClass::Panel) std::erase(Lasting<Panels>().Shown, &component);
    Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

const std::vector<Component*>& Component::WithPanels() {
    return Lasting<Panels>().Shown;
}

void Lifecycle::EnabledChanged(Component& component) {
    // OnCreate looks at the flag.
    if (!component._object->_active || component._isEnding || !component._created) return;
    Component* const changed[] = {&component};
    // Routines go on when only the component is disabled; they stop with an inactive object.
    if (component._enabled)
        SwitchOn(changed);
    else
        SwitchOff(changed, false);
}

void Lifecycle::Added(Component& component) {
    // Comes first, so that Construct has run before OnCreate. On an inactive object the rest waits
    // for Refresh.
    Inject(component);
    if (!component._object->_active) return;
    Component* const added[] = {&component};
    SwitchOn(added);
}

void Lifecycle::Inject(Component& component) {
    if (component._injected || !component._class->IsRegistered || component._object->IsTemplate()) return;
    // Marked even when no container is found, so a later call does not try again.
    component._injected = true;
    if (Container* container = ServicesOf(*component._object))
        Guard(component, "Construct", [&] { container->Inject(component); });
}

// The frame

void Lifecycle::RunStarts() {
    std::vector<Component*>& due = Lasting<Starts>().Due;
    // By index and with the size asked anew, since OnStart may show more components and so
    // lengthen the list.
    for (size_t i = 0; i < due.size(); ++i) {
        Component* component = due[i];
        if (!component) continue;
        // Cleared before the test below, or Show would never queue a hidden component again.
        component->_awaitsStart = false;
        // Its turn comes when it is shown again.
        if (!component->IsActiveAndEnabled()) continue;
        component->_started = true;
        Guard(*component, "OnStart", [&] { component->OnStart(); });
    }
    due.clear();
}

void Lifecycle::Run(Steps& steps, void (Component::*callback)(), const char* name) {
    // Gaps are closed only here, before the walk; during it the places have to stay as they are.
    steps.Close();
    RunStarts();
    // What is added meanwhile has its turn too.
    for (size_t i = 0; i < steps.Items.size(); ++i) {
        Component* component = steps.Items[i];
        if (!component || !component->IsActiveAndEnabled()) continue;
        Guard(*component, name, [&] { (component->*callback)(); });
        // A component made in the callback before gets its OnStart now, ahead of its own turn at
        // the end of the list.
        if (!Lasting<Starts>().Due.empty()) RunStarts();
    }
}

void Lifecycle::RunFrames() {
    Run(FrameSteps(), &Component::OnFrame, "OnFrame");
}

void Lifecycle::RunLateFrames() {
    Run(LateFrameSteps(), &Component::OnLateFrame, "OnLateFrame");
}

std::vector<Component*> Lifecycle::AllAwake(uint32_t callback) {
    std::vector<Component*> all;
    // The result is a snapshot, so callers test _isEnding before each call: an earlier callback
    // may have condemned a later component.
    for (Component* component : SceneObject::FindComponents<Component>(Search::ActiveOnly))
        if (component->_created && component->_class->Callbacks & callback) all.push_back(component);
    return all;
}

void Lifecycle::TellPause(bool paused) {
    std::vector<Component*> all = AllAwake(ObjectClass::Pause);
    // Stable, so equal orders keep the order in which they were found: 5, 0, 0 becomes the two
    // zeros as they were, then 5.
    std::stable_sort(all.begin(), all.end(),
                     [](const Component* a, const Component* b) { return a->PauseOrder() < b->PauseOrder(); });
    for (Component* component : all)
        if (!component->_isEnding)
            Guard(*component, "OnApplicationPause", [&] { component->OnApplicationPause(paused); });
}

void Lifecycle::TellFocus(bool hasFocus) {
    for (Component* component : AllAwake(ObjectClass::Focus))
        if (!component->_isEnding)
            Guard(*component, "OnApplicationFocus", [&] { component->OnApplicationFocus(hasFocus); });
}

void Lifecycle::TellQuit() {
    for (Component* component : AllAwake(ObjectClass::AppQuit))
        if (!component->_isEnding) Guard(*component, "OnApplicationQuit", [&] { component->OnApplicationQuit(); });
}

// The end

void Lifecycle::Replaced(Component& former) {
    former._object = nullptr;
    // Keeps the former component alive until the next EndDestroyed, even if nothing else refers to
    // it.
    Lasting<Starts>().Replaced.emplace_back(&former);
}

void Lifecycle::MarkEndingBelow(SceneObject& object, std::vector<Component*>& switchedOn) {
    object._isEnding = true;
    // Set directly, without OnDisable, which follows in End. The caller switches off the gathered
    // components once the whole tree is marked.
    object._active = false;
    for (const Ref<Component>& component : object._components) {
        component->_isEnding = true;
        if (component->_routines) component->_routines->StopAll();
        if (component->_switchedOn) switchedOn.push_back(component.get());
    }
    for (Transform* child : object._transform->_children) MarkEndingBelow(*child->_object, switchedOn);
}

void Lifecycle::Condemn(Object& object) {
    // Destroying twice is harmless: the second call finds the mark and queues nothing.
    if (object._isEnding || object.IsDestroyed()) return;
    std::vector<Condemned>& queue = Lasting<std::vector<Condemned>>();
    std::vector<Component*> switchedOn;
    if (auto* whole = dynamic_cast<SceneObject*>(&object)) {
        // This happens while it is still in the list of its siblings.
        whole->_transform->Leave();
        queue.push_back({Ref<Object>(whole), nullptr});
        MarkEndingBelow(*whole, switchedOn);
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        SceneObject* owner = component->_object;
        if (owner && component == owner->_transform) {
            Log::Write(LogKind::Error, component, "a transform goes with its object only ({0})", owner->Path());
            return;
        }
        queue.push_back({Ref<Object>(component), Ref<SceneObject>(owner)});
        component->_isEnding = true;
        // Gone from its object at once, though its closing callbacks come later. The queue also
        // holds the owner, so that they can still reach it.
        if (owner) std::erase(owner->_components, component);
        if (component->_routines) component->_routines->StopAll();
        if (component->_switchedOn) switchedOn.push_back(component);
    } else {
        object._isEnding = true;
        queue.push_back({Ref<Object>(&object), nullptr});
    }
    // Only the engine side goes off now; OnDisable and OnRemoved wait for EndDestroyed.
    for (Component* component : switchedOn) {
        Switch(*component, false);
    }
}

void Lifecycle::EndDestroyed() {
    std::vector<Condemned>& queue = Lasting<std::vector<Condemned>>();
    // Callbacks may add to the queue.
    for (size_t i = 0; i < queue.size(); ++i) {
        // Moved out first, because a callback that condemns something may make the queue grow and
        // move its elements while End still uses this one.
        Condemned condemned = std::move(queue[i]);
        End(condemned);
    }
    queue.clear();
    Lasting<Starts>().Replaced.clear();
}

void Lifecycle::End(Condemned& condemned) {
    if (auto* component = dynamic_cast<Component*>(condemned.What.get())) {
        const Ref<Component> one(component);
        End({}, std::span(&one, 1));
        Finish(*component);
        // Cleared last, so OnDisable, OnRemoved and OnUnload still find the object.
        component->_object = nullptr;
        return;
    }
    if (auto* scene = dynamic_cast<Scene*>(condemned.What.get())) {
        auto& worlds = Lasting<Worlds>();
        // A scene has no tree to walk here: it leaves the list, loses its active role and is
        // finished below.
        std::erase(worlds.Loaded, scene);
        if (worlds.Active == scene) worlds.Active = nullptr;
    }
    auto* whole = dynamic_cast<SceneObject*>(condemned.What.get());
    if (!whole) return Finish(*condemned.What);

    std::vector<Ref<SceneObject>> objects;
    std::vector<Ref<Component>> components;
    // Callbacks may still put something below it; that ends as well.
    for (bool isNew = true; isNew;) {
        // Each round ends only what is new. If three objects end and a callback adds a fourth, the
        // second round handles that one alone, and the third finds nothing and stops.
        const size_t knownObjects = objects.size(), knownComponents = components.size();
        for (Transform* node : whole->_transform->AllBelow()) {
            SceneObject& object = *node->_object;
            if (!object._hasEnded) objects.emplace_back(&object);
            object._hasEnded = true;
            for (const Ref<Component>& component : object._components) {
                if (!component->_hasEnded) components.push_back(component);
                component->_hasEnded = true;
            }
        }
        isNew = objects.size() > knownObjects || components.size() > knownComponents;
        End(std::span(objects).subspan(knownObjects), std::span(components).subspan(knownComponents));
    }
    // Nothing is finished before all closing callbacks of the tree have run, and components go
    // before their objects.
    for (const Ref<Component>& component : components) Finish(*component);
    for (const Ref<SceneObject>& object : objects) Finish(*object);
    for (const Ref<Component>& component : components) component->_object = nullptr;
    // Links are cut only now, as OnUnload may still follow them.
    for (const Ref<SceneObject>& object : objects) {
        object->_transform->_children.clear();
        object->_transform->_parent = nullptr;
        object->_transform = nullptr;
        object->_scene = nullptr;
        object->_assets.reset();
        object->_components.clear();
    }
}

// The whole tree is readable meanwhile.
void Lifecycle::End(std::span<const Ref<SceneObject>> objects, std::span<const Ref<Component>> components) {
    // All are marked before the first callback, so none of them sees a part of the dying tree as
    // active.
    for (const Ref<SceneObject>& object : objects) {
        object->_isEnding = true;
        object->_active = false;
        if (object->_end) object->_end.Cancel();
    }
    for (const Ref<Component>& component : components) {
        component->_isEnding = component->_hasEnded = true;
        if (component->_end) component->_end.Cancel();
    }
    // Every OnDisable comes before the first OnRemoved, which only goes to components that had
    // OnCreate.
    for (const Ref<Component>& component : components) Hide(*component);
    for (const Ref<Component>& component : components)
        if (component->_created) Guard(*component, "OnRemoved", [&] { component->OnRemoved(); });
    for (const Ref<Component>& component : components) {
        // Replaced by null rather than erased, because RunStarts may be walking the list by index.
        if (component->_awaitsStart)
            std::replace(Lasting<Starts>().Due.begin(), Lasting<Starts>().Due.end(), component.get(),
                         static_cast<Component*>(nullptr));
        // One of the callbacks put it below a dying object.
        if (!component->_switchedOn) continue;
        Switch(*component, false);
    }
}

void Lifecycle::Finish(Object& object) {
    // OnUnload comes first, while the object is not yet marked as destroyed.
    object.OnUnload();
    object.MarkDestroyed();
    object.LetGo();
}

void Lifecycle::Unload(Object& asset) {
    if (asset._isEnding || asset.IsDestroyed()) return;
    // Ends at once, without the queue: when Unload returns, the closing callbacks have run.
    Condemned condemned{Ref<Object>(&asset), nullptr};
    if (auto* root = dynamic_cast<SceneObject*>(&asset)) {
        // Templates are never switched on.
        std::vector<Component*> none;
        root->_transform->Leave();
        MarkEndingBelow(*root, none);
    }
    asset._isEnding = true;
    End(condemned);
}

bool Lifecycle::IsLookedAt(const Object& asset) {
    // Two references are the asset itself and its store.
    if (asset.HasHandles() || asset.References() > 2) return true;
    const auto* root = dynamic_cast<const SceneObject*>(&asset);
    if (!root || !root->_transform) return false;
    for (Transform* node : root->_transform->AllBelow()) {
        const SceneObject& object = *node->_object;
        // Below the root one reference is normal, as for a component the one in its object's list;
        // a second shows that someone holds a part of the asset.
        if (&object != root && (object.HasHandles() || object.References() > 1)) return true;
        for (const Ref<Component>& component : object._components)
            if (component->HasHandles() || component->References() > 1) return true;
    }
    return false;
}

Component* Lifecycle::AddComponent(SceneObject& object, const ObjectClass& type) {
    // A type without Make cannot be created and gives null.
    const Ref<Component> made = type.Make ? As<Component>(type.Make()) : Ref<Component>();
    return made ? &object.Attach(made) : nullptr;
}

void Lifecycle::MoveInto(Scene& scene, SceneObject& root, bool asleep) {
    // Set before the move, so that Refresh already finds the root asleep and leaves it inactive
    // until Wake.
    root._isAsleep = asleep;
    root._transform->MoveTo(nullptr, &scene, true);
}

void Lifecycle::EndAll() {
    EndDestroyed();
    // Clean-up code may make new objects.
    for (int32_t round = 0; round < 8; ++round) {
        // Gathered first, since Condemn takes each root out of the list being walked.
        std::vector<Ref<SceneObject>> roots;
        for (const Ref<Scene>& scene : LoadedScenes())
            for (Transform* root : scene->_roots) roots.emplace_back(root->_object);
        if (roots.empty()) return;
        for (const Ref<SceneObject>& root : roots) Condemn(*root);
        EndDestroyed();
    }
}

} // namespace orvanta

/*
 * Brings scenes into the program and out of it. Loading goes in steps: Read fetches the text, Open
 * lists an empty scene, Fill builds its objects and runs an installer, and Wake injects the
 * components and starts them. Scenes::Add does this beside what is loaded, while Replace closes
 * the former scenes between Open and Fill. Close ends the objects first, then the scene's
 * services, then its hold on a catalogue asset.
 */
#include "engine/scene/Scene.h"

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Files.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/SceneInstaller.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

struct LoadInUse : RefCounted { // released with the scene that was made of it
    explicit LoadInUse(AssetLoad<Handle<TextAsset>> load) : Load(std::move(load)) {}
    ~LoadInUse() override { Load.Release(); }
    AssetLoad<Handle<TextAsset>> Load;
};

} // namespace

Scene::Scene() = default;
Scene::~Scene() = default;

std::vector<SceneObject*> Scene::Roots() const {
    std::vector<SceneObject*> roots;
    for (Transform* root : _roots) roots.push_back(&root->GetSceneObject());
    return roots;
}

SceneObject* Scene::FindRoot(std::string_view name) const {
    const uint32_t hash = Lifecycle::HashOf(name);
    for (Transform* root : _roots)
        if (Lifecycle::NameHashOf(root->GetSceneObject()) == hash && root->GetSceneObject().Name() == name)
            return &root->GetSceneObject();
    return nullptr;
}

void Scene::Take(SceneObject& root) {
    if (root.IsEnding()) return;
    if (root.GetTransform().Parent()) throw InvalidOperationError(root.Path() + " is no root of a scene");
    if (&root.GetScene() != this) root.GetTransform().MoveTo(nullptr, this, true);
}

SceneInstaller::~SceneInstaller() = default;

Scene& Scenes::Active() {
    return Lifecycle::ActiveScene();
}

Scene* Scenes::Find(std::string_view name) {
    for (const Ref<Scene>& scene : Lifecycle::LoadedScenes())
        if (scene->Name() == name && !scene->IsEnding()) return scene.get();
    return nullptr;
}

bool Scenes::Exists(std::string_view key) {
    return !AssetStore::SceneFile(key).empty() || (!key.empty() && IsCatalogueKey(key));
}

Task<Handle<Scene>> Scenes::Add(std::string key, CancellationToken token) {
    const auto load = [](std::string name) -> Task<Handle<Scene>> {
        SceneLoader::Source source = co_await SceneLoader::Read(name);
        const Ref<Scene> scene = SceneLoader::Open(name);
        std::exception_ptr error;
        try {
            SceneLoader::Fill(*scene, std::move(source));
            SceneLoader::Wake(*scene);
        } catch (...) {
            // co_await is not allowed inside a catch block, so the error is kept, and the
            // half-built scene is closed below before it is thrown on.
            error = std::current_exception();
        }
        if (!error) co_return Handle<Scene>(scene);
        co_await SceneLoader::Close(scene);
        std::rethrow_exception(error);
    };
    const Task<Handle<Scene>> loading = load(std::move(key));
    std::optional<Handle<Scene>> scene;
    try {
        scene = co_await loading.With(token);
    } catch (const CancelledError&) { // nobody waits any more: it goes again as soon as it has arrived
    }
    if (scene) co_return *scene;
    // The token ends only the waiting, not the loading. A task that nobody holds waits for the
    // late scene and removes it, while the caller gets the error at once.
    [](Task<Handle<Scene>> late) -> Task<> { co_await Remove(co_await late); }(loading).Forget();
    throw CancelledError("loading a scene");
}

Task<Handle<Scene>> Scenes::Replace(std::string key) {
    // Read comes first: an unknown key throws here, while the former scenes are still untouched.
    SceneLoader::Source source = co_await SceneLoader::Read(key);
    // Copied before Open adds the new scene, so that the loop below does not close that one too.
    const std::vector<Ref<Scene>> former = Lifecycle::LoadedScenes();
    const Ref<Scene> scene = SceneLoader::Open(key);
    // Active before the old scenes close, so that objects created while they end have their home
    // in the new one.
    Lifecycle::SetActiveScene(scene.get());
    for (const Ref<Scene>& old : former)
        if (old.get() != &Lifecycle::KeptScene()) co_await SceneLoader::Close(old);
    SceneLoader::Fill(*scene, std::move(source));
    SceneLoader::Wake(*scene);
    co_return Handle<Scene>(scene);
}

Task<> Scenes::Remove(Handle<Scene> scene) {
    const Ref<Scene> closing = scene.Lock();
    if (closing && closing.get() != &Lifecycle::KeptScene()) co_await SceneLoader::Close(closing);
}

Task<SceneLoader::Source> SceneLoader::Read(std::string key) {
    const std::string file = AssetStore::SceneFile(key);
    if (!file.empty()) {
        const Bytes data = (co_await Files::ReadAsync(file)).value_or(Bytes());
        co_return Source{std::string(data.begin(), data.end()), key, nullptr};
    }
    if (!Scenes::Exists(key)) throw InvalidOperationError("there is no scene \"" + key + "\"");
    AssetLoad<Handle<TextAsset>> load = AssetCatalogue::Load<TextAsset>(key);
    const Handle<TextAsset> text = co_await load.Wait();
    // The text is copied, yet the load goes along, so that the catalogue asset stays in use as
    // long as the scene needs it.
    co_return Source{std::string(text->Text()), key, New<LoadInUse>(load)};
}

SceneLoader::Source SceneLoader::ReadNow(const std::string& name) {
    const std::string file = AssetStore::SceneFile(name);
    const std::optional<Bytes> data = file.empty() ? std::nullopt : Files::Read(file);
    if (!data) throw InvalidOperationError("there is no scene \"" + name + "\" in the program's content");
    return {std::string(data->begin(), data->end()), name, nullptr};
}

// The scene is named by the last part of its key: "Levels/Tower" gives "Tower"; without a slash,
// npos + 1 wraps to 0 and the whole key is taken. The list must not be empty, as the new scene
// goes in before the last entry: {A, Kept} becomes {A, New, Kept}.
Ref<Scene> SceneLoader::Open(std::string_view name) {
    const Ref<Scene> scene = Lifecycle::MakeScene(name.substr(name.rfind('/') + 1));
    std::vector<Ref<Scene>>& loaded = Lifecycle::LoadedScenes();
    // Objects kept across scenes come last.
    loaded.insert(loaded.end() - 1, scene);
    return scene;
}

void SceneLoader::Fill(Scene& scene, Source source) {
    // Handed over before the text is read, so that Close also lets go of the load when a later
    // step throws.
    Lifecycle::SetAssets(scene, std::move(source.Load));
    {
        TemplateReader reader(source.Text, source.Path);
        for (SceneObject* root : reader.ReadScene()) Lifecycle::MoveInto(scene, *root, true);
        reader.Report();
    }
    for (SceneObject* root : scene.Roots()) {
        auto* installer = root->GetComponentBelow<SceneInstaller>(Search::WithInactive);
        if (!installer) continue;
        std::unique_ptr<Container>& container = Lifecycle::ContainerOf(scene);
        if (container) throw InvalidOperationError("scene " + scene.Name() + " has more than one installer");
        // The scene owns the container before the bindings run, so Close can still dispose of it
        // when InstallBindings throws.
        container = std::make_unique<Container>();
        installer->InstallBindings(*container);
        container->Install();
    }
}

void SceneLoader::Wake(Scene& scene) {
    // Components of all roots, inactive ones too, are injected before the first one wakes, so
    // waking code can use a neighbour that has its services already.
    for (SceneObject* root : scene.Roots())
        for (Component* component : root->GetComponentsBelow<Component>(Search::WithInactive))
            Lifecycle::Inject(*component);
    Lifecycle::SetLoaded(scene, true);
    Lifecycle::Wake(scene);
}

// Takes a Ref, since the scene is used again after the waiting. A call for a scene that is already
// ending returns at once, without waiting for the end.
Task<> SceneLoader::Close(Ref<Scene> scene) {
    if (scene->IsEnding() || scene->IsDestroyed()) co_return;
    Lifecycle::SetLoaded(*scene, false);
    for (SceneObject* root : scene->Roots()) DestroyObject(root);
    DestroyObject(scene.get());
    // All of it has ended by then.
    co_await Frame::Next({}, FramePhase::AfterLateUpdate);
    // The container goes only now, because objects may still use its services while they end.
    if (std::unique_ptr<Container> services = std::move(Lifecycle::ContainerOf(*scene))) co_await services->Dispose();
    Lifecycle::SetAssets(*scene, nullptr);
}

} // namespace orvanta

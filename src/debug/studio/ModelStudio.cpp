/*
 * Takes pictures of the models in the kind library, writes them as numbered TGA files and prints a
 * line for each. OnStart reads the mode and the wanted names from Order, prepares assets, light
 * and render target, then passes each meant kind to Take. Take makes a model for each chosen look
 * and hands it to TakeLook or, for pages, to TakePage; TakeLook goes on to Shoot directly or
 * through TakeClips. Both ways end in Save. The mode in _what steers the steps and stays the same
 * for the whole run.
 */
#include "debug/studio/ModelStudio.h"

#include "assets/kinds/KindLibrary.h"
#include "assets/kinds/KindTemplate.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraGlow.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/Material.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/QualitySettings.h"

namespace orvanta {

namespace {

constexpr int32_t PictureSide = 384, IconSide = 768, ClipPictures = 6, SeeThroughQueue = 2000;
constexpr int32_t PageWidth = 4800, PageHeight = 2160; // twice as fine as the page that comes of it
constexpr float WordsBelow = 0.25f; // A page's middle lies so much above that of its picture, of half its height.
constexpr float MapPitch = 38, MapYaw = -45, IconPitch = 24;
constexpr float IconSunTurn = -30; // towards the front: icons stand on dark plates

bool IsMeant(const Kind& kind, const std::string& name) {
    const auto isNamed = [&](const KindTemplateName& one) { return one.Code == name || one.ClassId == name; };
    return kind.Title == name || kind.File == name || std::ranges::any_of(kind.Templates(), isNamed);
}

// A name that means no kind is taken for a part, which gets a kind for the time being.
std::shared_ptr<KindLibrary> ReadWithParts(std::span<const std::string> names) {
    // The library is read twice: first to learn which names it knows, then again with a line of
    // text for each name that it doesn't.
    const std::shared_ptr<KindLibrary> known = KindLibrary::Read(AssetStore::Folder());
    std::string parts;
    for (const std::string& name : names)
        if (std::ranges::none_of(known->Kinds(), [&](const Kind& kind) { return IsMeant(kind, name); }))
            parts += Format("Model {0}; looks 1 2 3 4; plain 500; use {0}\n", name);
    return KindLibrary::Read(AssetStore::Folder(), parts);
}

// Shadow distance is missing here because each shot derives it from the size of what it shows.
void SetSurroundings() {
    RenderSettings& settings = RenderSettings::Current();
    settings.Ambient = AmbientMode::Trilight;
    settings.SkyColor = {0.408f, 0.486f, 0.8f, 1};
    settings.EquatorColor = {0.424f, 0.424f, 0.643f, 1};
    settings.GroundColor = {0.416f, 0.298f, 0.361f, 1};
    QualitySettings::ShadowCascades = QualitySettings::ShadowProjection = 0;
    QualitySettings::ShadowResolution = 1;
}

struct Measures {
    Bounds Box, Solid; // the second without rings, veils and the like, unless there is nothing else
    int32_t Triangles = 0;
};

// A renderer without a material does not count as solid.
bool IsSolid(const Renderer& renderer) {
    return renderer.SharedMaterial() && renderer.SharedMaterial()->Queue() < SeeThroughQueue;
}

// Only active nodes count, so whatever is to be left out must be hidden before the call. A mesh
// shared by several renderers adds its triangles for each of them.
Measures Measure(const SceneObject& model) {
    BoxBuilder box, solid;
    bool hasSolid = false;
    size_t corners = 0;
    for (const Renderer* renderer : model.GetComponentsBelow<Renderer>(Search::ActiveOnly)) {
        const SceneObject& node = renderer->GetSceneObject();
        // A skinned renderer carries its mesh itself; for others it comes from the filter on the
        // same node.
        const auto* skin = dynamic_cast<const SkinnedMeshRenderer*>(renderer);
        const auto* filter = node.GetComponent<MeshFilter>();
        const Handle<Mesh> mesh = skin ? skin->SharedMesh() : filter ? filter->GetMesh() : Handle<Mesh>();
        if (!mesh || node.Name() == "Pool") continue;
        box.Add(renderer->WorldBounds());
        if (IsSolid(*renderer)) {
            solid.Add(renderer->WorldBounds());
            hasSolid = true;
        }
        corners += mesh->Triangles().size();
    }
    return {box.Result(), hasSolid ? solid.Result() : box.Result(), int32_t(corners / 3)};
}

// Inactive nodes are searched too, since a hidden one could not be shown again otherwise. Only
// nodes that have a renderer themselves are found.
void ShowNode(SceneObject& model, std::string_view name, bool isShown) {
    for (Renderer* renderer : model.GetComponentsBelow<Renderer>(Search::WithInactive))
        if (renderer->GetSceneObject().Name() == name) renderer->GetSceneObject().SetActive(isShown);
}

Bytes TgaOf(Handle<RenderTexture> target) { // its rows begin at the bottom, as ours do
    const int32_t width = target->Width(), height = target->Height();
    const Handle<Texture2D> picture = Texture2D::Make(width, height);
    // ReadPixels reads from the active target, so ours must be active during the call.
    RenderTexture::SetActive(target);
    picture->ReadPixels({0, 0, float(width), float(height)}, 0, 0);
    RenderTexture::SetActive({});
    Bytes file{0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0};
    // Each side takes two bytes, the low one first: 384 becomes 128 and 1.
    for (const int32_t side : {width, height}) file.insert(file.end(), {uint8_t(side & 255), uint8_t(side >> 8)});
    file.insert(file.end(), {32, 8});
    for (const Color& color : picture->Pixels()) {
        const Color32 pixel = ToColor32(color);
        // TGA stores blue first.
        file.insert(file.end(), {pixel.b, pixel.g, pixel.r, pixel.a});
    }
    DestroyObject(picture);
    return file;
}

// An icon shows the body, without the shields, rings and rays that its view will hide.
void HideVeils(SceneObject& model) {
    const std::vector<Renderer*> renderers = model.GetComponentsBelow<Renderer>(Search::ActiveOnly);
    // If nothing is solid, the veils are all there is, and hiding them would leave an empty icon.
    if (std::ranges::none_of(renderers, [](const Renderer* one) { return IsSolid(*one); })) return;
    for (Renderer* renderer : renderers)
        if (!IsSolid(*renderer)) renderer->SetEnabled(false);
}

// A variable that is missing or is no number counts as 0.
float NumberOf(const Kind& kind, std::string_view variable) {
    const auto value = kind.Variables.find(variable);
    return value == kind.Variables.end() ? 0 : Strings::ParseFloat(value->second).value_or(0);
}

float YawOf(const Kind& kind) {
    return NumberOf(kind, "yaw");
}

// From the chest up to what towers over the head. The icon is cut out of this, since most heroes are not so high.
Bounds BustOf(const Kind& kind) {
    // A head at 2 gives a chest at 1.28 and a reach of 1.1, so the box goes from 1.28 up to 3.48.
    const float head = NumberOf(kind, "head"), chest = head * 0.64f, reach = head * 0.55f;
    return {{0, chest + reach, 0}, {reach, reach, 0}};
}

} // namespace

ModelStudio::~ModelStudio() = default;

void ModelStudio::OnStart() {
    // The first word is the mode, the others name kinds. Without names, every kind is offered to
    // Take.
    std::vector<std::string> names = Strings::Split(Order, ' ');
    _what = names.front();
    names.erase(names.begin());
    const std::shared_ptr<KindLibrary> library = ReadWithParts(names);
    AssetStore::Add(library->FilesOf(""));
    for (const std::string& bundle : library->Bundles()) AssetStore::Add(library->FilesOf(bundle));
    SetSurroundings();
    // The glow would have no alpha.
    CameraGlow::IsAllowed = _what != "icons";
    const bool isPage = _what == "pages";
    const int32_t side = _what == "icons" ? IconSide : PictureSide;
    // One target serves the whole run, since the mode fixes its size. It is square except for
    // pages.
    Lens->SetTarget(
        RenderTexture::Make({isPage ? PageWidth : side, isPage ? PageHeight : side, /*DepthBits=*/24, /*Samples=*/4}));
    for (const Kind& kind : library->Kinds())
        if (names.empty() || std::ranges::any_of(names, [&](const std::string& name) { return IsMeant(kind, name); }))
            Take(*library, kind);
    Application::Quit();
}

void ModelStudio::Take(KindLibrary& library, const Kind& kind) {
    if (_what == "icons" && kind.IconNames().empty()) return;
    // The kinds of the file "Pages" are taken in the mode "pages" and in no other, and that mode
    // takes nothing else.
    if ((_what == "pages") != (kind.File == "Pages")) return;
    std::vector<KindTemplateName> looks = kind.Templates();
    // Unique drops only neighbours that are equal, so templates of one look must stand together.
    // Looks 1 1 2 3 3 become 1 2 3, and a look count of 2 then leaves 1 2.
    const auto sameLook = std::ranges::unique(looks, {}, &KindTemplateName::Look);
    looks.erase(sameLook.begin(), sameLook.end());
    looks.resize(std::min(looks.size(), size_t(kind.LookCount())));
    // Kinds of the file "More" get their further looks here, with the path and code of the first
    // one.
    for (int32_t look = 2; kind.File == "More" && look <= kind.LookCount(); ++look)
        looks.push_back({looks[0].Path, looks[0].Code, "", look, look});
    // Of four looks the third is taken for the icon, as 4 / 2 is index 2.
    if (_what == "icons") looks = {looks[looks.size() / 2]};
    if (_what == "clips" || _what == "sides") looks = {looks.back()};
    for (const KindTemplateName& name : looks) {
        if (_what == "text") {
            std::puts(AssetStore::Files(name.Path)->front().Make().c_str());
            continue;
        }
        // The log hears of mistakes in what only the game gets.
        Resources::Load<SceneObject>(name.Path);
        // The studio's variant gets a path of its own and so does not replace the game's. Its
        // writer refers to the library and the kind, which OnStart keeps during the loop, but
        // copies the name.
        const std::string path = Format("Studio/{0}.{1}", kind.Title, name.Look);
        AssetStore::Add({{path, "json", [&library, &kind, name] {
                              return KindTemplate::Write(library, kind, name, KindTemplate::Purpose::Studio);
                          }}});
        const SceneObject* source = Resources::Load<SceneObject>(path);
        if (!source) return;
        SceneObject* model = SceneObject::Instantiate(*source);
        // TakePage is not given the model, yet it needs the instance made above, because the
        // camera sees it in the scene.
        if (_what == "pages")
            TakePage(kind);
        else
            TakeLook(*model, kind, name.Look);
        // The model must go before the next one is made, or both would be in the picture.
        DestroyObject(model);
    }
}

void ModelStudio::TakeLook(SceneObject& model, const Kind& kind, int32_t look) {
    // The nodes are switched before measuring, so that the size and triangle count in the caption
    // are those of LOD2.
    if (_what == "plain" && !kind.Setting("plain").empty()) {
        ShowNode(model, "LOD0", /*isShown=*/false);
        ShowNode(model, "LOD2", /*isShown=*/true);
    }
    const Measures measures = Measure(model);
    const Bounds& box = measures.Box;
    const float bottom = box.center.y - box.extents.y;
    Ground->SetActive(_what != "icons");
    // A box from 2 to 4 has half a height of 1 and is flying, so the ground is put right below it
    // at 2. One from 0.5 to 2.5 is not, and its ground stays at 0. What reaches below 0 takes the
    // ground down with it.
    const bool isFlying = bottom > std::max(box.extents.y, 0.2f); // A ring lies a little above the ground.
    const float ground = isFlying ? bottom : std::min(bottom, 0.0f);
    // The small gap keeps the ground from coinciding with the model's lowest faces.
    Ground->GetTransform().SetPosition({box.center.x, ground - 0.002f, box.center.z});
    // Kinds turned by more than 90 degrees are seen from the opposite side, at a yaw of 135
    // instead of -45.
    const float front = std::abs(YawOf(kind)) > 90 ? 180 : 0;
    if (_what == "icons") {
        ShowNode(model, "Pool", /*isShown=*/false);
        HideVeils(model);
        const bool isPortrait = kind.Last("portrait");
        const std::string names = Strings::Join(" ", kind.IconNames());
        Shoot(kind, Format("{0} {1} {2}", KindLibrary::IconPath(kind), isPortrait ? "portrait" : "whole", names),
              isPortrait ? BustOf(kind) : Measure(model).Box, {isPortrait ? IconPitch / 2 : IconPitch, YawOf(kind)});
    } else if (_what == "clips") {
        TakeClips(model, kind);
    } else if (_what == "sides") {
        for (const Angle angle :
             {Angle{MapPitch, -45}, {MapPitch, 45}, {MapPitch, 135}, {MapPitch, 225}, {5, 90}, {89, 0}})
            Shoot(kind, Format("{0} from {1}", kind.Title, angle.Yaw), box, angle);
    } else {
        // Extents are half sizes, hence the doubling: 1.5, 1 and 0.5 give "3 x 2". The text
        // describes the whole box, while the picture is framed by the solid part.
        const std::string size =
            Format("{0:0.#} x {1:0.#}", 2 * std::max(box.extents.x, box.extents.z), 2 * box.extents.y);
        Shoot(kind, Format("{0} {1} ({2}, {3})", kind.Title, look, size, measures.Triangles), measures.Solid,
              {MapPitch, MapYaw + front});
    }
}

void ModelStudio::TakeClips(SceneObject& model, const Kind& kind) {
    const Animator* animator = model.GetComponent<Animator>();
    if (!animator || !animator->Controller()) return;
    // One box, enlarged for limbs that swing out, frames all the clips, so the scale is the same
    // in every picture.
    Bounds box = Measure(model).Box;
    box.extents = box.extents * 1.35f;
    for (const AnimatorState& state : animator->Controller()->States())
        for (int32_t i = 0; state.Clip && i < ClipPictures; ++i) {
            // A loop ends where it begins, so its six pictures stop at 5/6. Other clips go in
            // steps of 0.2 up to 1, to show the final pose.
            const float share = float(i) / (state.Clip->Loop() ? ClipPictures : ClipPictures - 1);
            // Each pose is sampled on a fresh copy, so nothing is left over from the one before.
            // The original is hidden meanwhile, and since later copies are made from it while
            // inactive, each copy must be activated.
            SceneObject* posed = SceneObject::Instantiate(model);
            model.SetActive(false);
            posed->SetActive(true);
            state.Clip->Sample(*posed, share * state.Clip->Length());
            Shoot(kind, Format("{0} {1} {2:0.##}", kind.Title, state.Name, share), box, {20, 125});
            DestroyObject(posed);
        }
}

// The lights hang on the camera's stand, so every side is lit as the map lights the one that players see.
void ModelStudio::Shoot(const Kind& kind, const std::string& caption, const Bounds& box, Angle angle) {
    // Half the box's diagonal, with a lower limit so that an empty box still gives usable
    // distances.
    const float radius = std::max(Length(box.extents), 0.05f);
    const Quaternion turn = FromEuler({angle.Pitch, angle.Yaw, 0});
    // The box is turned into the camera's axes to learn how wide and high it looks; its position
    // does not matter for that.
    const Bounds seen = Matrices::Box(Placement({}, Inverse(turn), {1, 1, 1}), {{}, box.extents});
    // The stand turns before the lens is placed, as it would carry the lens along. It takes only
    // the yaw, so the light keeps its height at any pitch.
    GetTransform().SetPositionAndRotation({}, FromEuler({0, angle.Yaw + (_what == "icons" ? IconSunTurn : 0), 0}));
    // From 10 radii away the model lies between 9 and 11, well within the clip planes at 6 and 15.
    // With a radius of 2 that is 18 to 22 within 12 to 30.
    Lens->GetTransform().SetPositionAndRotation(box.center - turn * Vector3{0, 0, radius * 10}, turn);
    Lens->SetOrthographicSize(std::max({seen.extents.x, seen.extents.y, 0.05f}) * 1.02f);
    Lens->SetNearClip(radius * 6);
    Lens->SetFarClip(radius * 15);
    QualitySettings::ShadowDistance = radius * 16;
    Ground->GetTransform().SetLocalScale({radius * 20, 1, radius * 20});
    Save(kind, caption);
}

// A scene of its own: the kind says from where to look at its middle, and from where the sun shines.
void ModelStudio::TakePage(const Kind& kind) {
    const float yaw = YawOf(kind), far = NumberOf(kind, "far"), lens = NumberOf(kind, "lens");
    const Quaternion turn = FromEuler({NumberOf(kind, "pitch"), yaw, 0});
    GetTransform().SetPositionAndRotation({}, FromEuler({0, yaw + NumberOf(kind, "sun"), 0}));
    // The tangent gives half the height seen at the distance far. With far 10 and a lens of 60
    // degrees that is about 5.77, and the camera goes down by a quarter of it, 1.44, which lifts
    // the subject in the picture.
    const float below = far * std::tan(lens * Maths::ToRadians / 2) * WordsBelow;
    Lens->GetTransform().SetPositionAndRotation(turn * Vector3{0, -below, -far}, turn);
    // The lens is never set back, which is enough because a run that takes pages never calls
    // Shoot.
    Lens->SetOrthographic(false);
    Lens->SetFieldOfView(lens);
    Lens->SetFarClip(far * 20);
    QualitySettings::ShadowDistance = far * 3;
    QualitySettings::ShadowResolution = 3;
    Ground->SetActive(false);
    Save(kind, kind.Title);
}

void ModelStudio::Save(const Kind& kind, const std::string& caption) {
    // The target must be rendered before TgaOf reads it. Numbers run on across all kinds, so no
    // picture replaces another of the same run, and the printed line ties each number to its kind
    // and caption.
    Lens->Render();
    const std::string file = Format("{0}/{1}.tga", Folder, ++_taken);
    Files::Write(file, TgaOf(Lens->Target()));
    std::puts(Format("{0}\t{1}\t{2}", file, kind.Title, caption).c_str());
}

static const Registered<ModelStudio> registered;

} // namespace orvanta

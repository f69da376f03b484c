/*
 * Colours the regions of the squad war map, runs a wave over them and ties each to an asteroid.
 * Init matches meshes, found by their names, with centres read from json and builds one helper per
 * region, so it must come before InitOneSideRegionData, which deals a side's members out to those
 * helpers. A bound region moves its asteroid to its centre, reports touches on it and listens for
 * its selection, which starts slices rising from the region's edge. OnRemoved unties everything
 * again.
 */
#include "visuals/squadwar/SquadWarRegionsVC.h"

#include "core/scene/TransformHelper.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/TextAsset.h"
#include "engine/world/Collider.h"
#include "sync/records/SquadWarMember.h"
#include "views/base/ObjectCollider.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {

using Map = SquadWarRegionsVC;
using Ids = ShaderPropertyIDHolder;

static const AllRegistered<SquadWarRegionsVcPropHolder, Map> registered;

SquadWarRegionsVcPropHolder::~SquadWarRegionsVcPropHolder() = default;
SquadWarRegionsVC::SquadWarRegionsVC() = default;
SquadWarRegionsVC::~SquadWarRegionsVC() = default;

namespace {

constexpr std::string_view STR_REGION = "region", STR_ENEMY = "enemy", STR_PLANE = "plane", STR_OUTLINE = "outline",
                           STR_EDGE = "edge", STR_VERTICAL = "vertical";

// The side and the index together identify a region, as both sides count their own. A renderer
// stays null when the scene has no mesh of that kind.
struct SingleRegionRenderers {
    bool IsEnemy = false;
    int32_t Index = 0;
    Handle<Renderer> PlaneRenderer, OutlineRenderer, EdgeRenderer, VerticalRenderer;

    // Returns the address of the slot, so the caller can fill it, or null for an unknown kind. The
    // address holds only until the list that contains this record grows.
    Handle<Renderer>* Find(std::string_view kind) {
        return kind == STR_PLANE      ? &PlaneRenderer
               : kind == STR_OUTLINE  ? &OutlineRenderer
               : kind == STR_EDGE     ? &EdgeRenderer
               : kind == STR_VERTICAL ? &VerticalRenderer
                                      : nullptr;
    }
};

class RegionColorPreset { // The colours fade with the health that remains.
public:
    RegionColorPreset(const Color& plane, const Color& edge, const Color& outline)
        : _planeColor(plane)
        , _edgeColor(edge)
        , _outlineColor(outline)
        , _planeColorDesaturated(HalfDesaturate(plane))
        , _edgeColorDesaturated(HalfDesaturate(edge))
        , _outlineColorDesaturated(HalfDesaturate(outline)) {}

    // Health runs from 0 to 1: at 0 the faded colour is shown, at 1 the full one, and 0.25 lies a
    // quarter of the way from faded to full. The other two work alike.
    Color GetPlaneColor(float health) const { return Lerp(_planeColorDesaturated, _planeColor, health); }
    Color GetEdgeColor(float health) const { return Lerp(_edgeColorDesaturated, _edgeColor, health); }
    Color GetOutlineColor(float health) const { return Lerp(_outlineColorDesaturated, _outlineColor, health); }

private:
    static Color HalfDesaturate(const Color& color) { return Faded(color, 0.3f); }

    Color _planeColor, _edgeColor, _outlineColor;
    Color _planeColorDesaturated, _edgeColorDesaturated, _outlineColorDesaturated;
};

// A missing renderer or material gives bright magenta, so the gap is plain to see on the map and
// nothing fails.
Color ColorOf(const Handle<Renderer>& renderer, int32_t property) {
    const Handle<Material> look = renderer ? renderer->SharedMaterial() : nullptr;
    return look ? look->GetColor(property) : Color{1, 0, 1, 1};
}

Color GetColorFromRender(const Handle<Renderer>& renderer) {
    return ColorOf(renderer, Ids::Color());
}

Color GetTintColorFromRender(const Handle<Renderer>& renderer) {
    return ColorOf(renderer, Ids::TintColor());
}

// The order is plane, edge, outline, as the preset's constructor takes them, and not the order of
// the record. The plane keeps its colour in one shader property and the other two in the tint,
// which UpdateVisual mirrors when it writes them back.
RegionColorPreset CreateRegionColorPresetFromRenders(const SingleRegionRenderers& region) {
    return {GetColorFromRender(region.PlaneRenderer), GetTintColorFromRender(region.EdgeRenderer),
            GetTintColorFromRender(region.OutlineRenderer)};
}

// The field names are the keys of the json, so renaming one breaks the reading of the config.
struct JsonRegion {
    int64_t pointIndex = 0;
    std::vector<double> pos;

    BOOST_DESCRIBE_CLASS(JsonRegion, (), (pointIndex, pos), (), ())
};

struct JsonRegionCenterConfig {
    // Optional, so that Init can tell a list that is absent from one that is empty.
    std::optional<std::vector<JsonRegion>> regions, enemy_regions;

    BOOST_DESCRIBE_CLASS(JsonRegionCenterConfig, (), (regions, enemy_regions), (), ())
};

using Centres = std::map<int32_t, Vector2>;

// The first entry for an index wins; a later one is logged and dropped. An entry with fewer than
// three coordinates is passed over without a message.
Centres FillRegionCenterMap(const std::vector<JsonRegion>& regions, float scale) {
    Centres centres;
    for (const JsonRegion& region : regions) {
        if (region.pos.size() < 3) continue;
        // The height in the middle is dropped and the third coordinate changes sign. With a scale
        // of 0.5, a pos of 10, 0, 4 becomes the centre (5, -2), and BindAsteroidObj later puts the
        // asteroid at (5, 0, -2).
        const Vector2 centre{float(region.pos[0]) * scale, -float(region.pos[2]) * scale};
        if (!centres.emplace(int32_t(region.pointIndex), centre).second)
            zoLog::Error(Format("Region index {0} already exist. Check region config json", region.pointIndex));
    }
    return centres;
}

// Gathers the meshes of each region from names such as region_3_plane, or region_enemy_3_plane for
// the other side. The region's part of the name may also sit on the parent: a mesh called plane
// under region_3 is read as region_3_plane. Names that do not begin with region are skipped, and
// those without a number and a kind are logged.
std::vector<SingleRegionRenderers> FindRenderers(const Transform& root) {
    std::vector<SingleRegionRenderers> found;
    for (Renderer* renderer : root.GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive)) {
        const Transform* region = renderer->GetTransform().Parent();
        const bool isPart = region && !renderer->Name().starts_with(STR_REGION);
        std::vector<std::string> parts =
            Strings::Split(isPart ? region->Name() + "_" + renderer->Name() : renderer->Name(), '_');
        if (parts[0] != STR_REGION) continue;
        const bool isEnemy = parts.size() > 1 && parts[1] == STR_ENEMY;
        // With the word for the side removed, both sides have the index at parts[1] and the kind
        // at parts[2].
        if (isEnemy) parts.erase(parts.begin() + 1);
        // Asking for more than two parts also makes the use of parts[2] below valid.
        const std::optional<int32_t> index = parts.size() > 2 ? Strings::ParseInt(parts[1]) : std::nullopt;
        if (!index) {
            zoLog::Error("SquadWarRegionsVC", "No region is called " + renderer->Name());
            continue;
        }
        auto known = std::ranges::find_if(
            found, [&](const SingleRegionRenderers& one) { return one.IsEnemy == isEnemy && one.Index == *index; });
        // The iterator that insert returns is the one to go on with, since growing the vector
        // invalidates the old one.
        if (known == found.end()) known = found.insert(known, SingleRegionRenderers{isEnemy, *index});
        // A mesh of an unknown kind is ignored, though its region is still listed. If two meshes
        // claim the same kind, the later one stays.
        if (Handle<Renderer>* mesh = known->Find(parts[2])) *mesh = renderer;
    }
    return found;
}

class RenderElementHelper { // a mesh of a region, or a copy of one, which goes with it
public:
    RenderElementHelper() = default;
    explicit RenderElementHelper(const Handle<Renderer>& renderer) : _renderer(renderer) {}
    static RenderElementHelper CopyOf(const Renderer& reference) {
        RenderElementHelper copy(SceneObject::Instantiate(reference));
        copy._deleteOnDispose = true;
        return copy;
    }

    const Handle<Renderer>& GetRenderer() const { return _renderer; }
    void SetActive(bool active) const {
        if (_renderer) _renderer->GetSceneObject().SetActive(active);
    }
    void SetColor(int32_t property, const Color& color) const { SetOnRenderer(_renderer, property, color); }
    void SetFloat(int32_t property, float value) const { SetOnRenderer(_renderer, property, value); }
    // Only a copy destroys its object; a helper around a scene mesh just lets go of it. The handle
    // is then emptied, so a second call does nothing. Assigning over a helper does not destroy its
    // copy, so Dispose must come first.
    void Dispose() {
        if (_deleteOnDispose && _renderer) DestroyObject(&_renderer->GetSceneObject());
        _renderer = nullptr;
    }

private:
    Handle<Renderer> _renderer;
    bool _deleteOnDispose = false;
};

class SingleOutlineSlice : public RefCounted { // rises from the edge of a selected region, and fades
public:
    SingleOutlineSlice(const Renderer* reference, Callback<void(SingleOutlineSlice&)> onComplite)
        : _onCompliteAction(std::move(onComplite)) {
        if (reference)
            _sliceElementHelper = RenderElementHelper::CopyOf(*reference);
        else
            zoLog::Error("Reference obj empty");
    }

    void Dispose() { _sliceElementHelper.Dispose(); }

    // Moves, colours and dissolves the slice along the holder's curves, then removes its mesh and
    // reports that it has ended. The holder is taken by value because the coroutine outlives the
    // call that started it.
    Task<> MakeSingleSliceFedeoutAnimation(CancellationToken token, Handle<SquadWarRegionsVcPropHolder> holder) {
        static const int32_t SLICE_VALUE_PROP_ID = Shader::PropertyId("_SliceValue");
        const Handle<Renderer> slice = _sliceElementHelper.GetRenderer();
        if (!slice) co_return;
        if (!holder || !holder->SliceMat || holder->SliceValueCurve.IsEmpty() ||
            holder->SliceVerticalOffsetCurve.IsEmpty())
            co_return zoLog::Error("Parameter holder empty or has not enough params");
        // The start is read once and each offset is added to it, so the offsets do not pile up
        // from frame to frame.
        const Vector3 start = slice->GetTransform().Position();
        // Set on the copy, so the edge mesh it was made from keeps its own material.
        slice->SetSharedMaterial(holder->SliceMat);
        co_await Ramp(holder->SliceAnimationTime, token, [&](float share) {
            // Checked at each step, because the mesh or the holder may go away while the animation
            // waits.
            if (!slice || !holder) return;
            slice->GetTransform().SetPosition(start + Vector3{0, holder->SliceVerticalOffsetCurve.Evaluate(share), 0});
            _sliceElementHelper.SetFloat(SLICE_VALUE_PROP_ID, holder->SliceValueCurve.Evaluate(share));
            _sliceElementHelper.SetColor(Ids::Color(), holder->SliceColorGradient.Evaluate(share));
        }).Quietly();
        Dispose();
        // This must stay last: the region's answer is to take the slice out of its set, which may
        // drop the last reference to it.
        _onCompliteAction(*this);
    }

private:
    RenderElementHelper _sliceElementHelper;
    Callback<void(SingleOutlineSlice&)> _onCompliteAction;
};

} // namespace

// Drives the meshes of one region and its tie to an asteroid. It lives as long as the map, while
// the asteroid comes and goes through BindAsteroidObj and Dispose. The visibility decides on
// plane, outline and edge, whereas the vertical mesh and the filled copy of the plane follow the
// selection.
class SquadWarRegionsVC::SingleRegionVisualHelper : public RefCounted {
public:
    SingleRegionVisualHelper(const SingleRegionRenderers& renderers, Vector2 centre,
                             std::optional<RegionColorPreset> colors)
        : _colorPreset(std::move(colors))
        , _planeElement(renderers.PlaneRenderer)
        , _outlineElement(renderers.OutlineRenderer)
        , _edgeElement(renderers.EdgeRenderer)
        , _verticalElement(renderers.VerticalRenderer)
        , _regionCenterPos(centre) {
        _verticalElement.SetActive(false);
        UpdateVisual();
    }

    void UpdateVisualWithVisualStateAndLogicData(VISIBILITY_STATE_ENUM state, float remainingHealth) {
        _visibilityState = state;
        _remainingHealthValue = remainingHealth;
        UpdateVisual();
    }

    // The filled copy gets the same value as the plane it covers, so the wave runs through both in
    // step.
    void ApplyWaveValue(float value) {
        static const int32_t WAVE_START_RADIUS_PROP_ID = Shader::PropertyId("_WaveStartRadius");
        if (_visibilityState == VISIBILITY_STATE_ENUM::HIDEN) return;
        _planeElement.SetFloat(WAVE_START_RADIUS_PROP_ID, value);
        _fillPlaneElement.SetFloat(WAVE_START_RADIUS_PROP_ID, value);
    }

    // The region shows whether its asteroid is selected.
    void BindAsteroidObj(Callback<void(SquadWarAsteroid&)> touched, SquadWarAsteroid& asteroid,
                         const Handle<SquadWarRegionsVcPropHolder>& holder) {
        _touched = std::move(touched);
        _asteroid = &asteroid;
        _holder = holder;
        // The centre is flat: its x and y become x and z in the world, at height 0.
        asteroid.SetPosition({_regionCenterPos.x, 0, _regionCenterPos.y});
        asteroid.OnSelectedChangedAction.Add(this, &SingleRegionVisualHelper::OnSelectedChanged);
        const Handle<Renderer>& plane = _planeElement.GetRenderer();
        // Without a plane the region cannot be touched, but its asteroid is still placed and its
        // selection still shown.
        if (!plane) return;
        // A child object with the plane's own mesh and layer catches the touches, so what can be
        // touched has the shape of the region. Binding again without Dispose would leave a second
        // one behind.
        SceneObject& collider = SceneObject::Create("collider");
        _collider = &collider;
        collider.SetLayer(plane->GetSceneObject().Layer());
        TransformHelper::LinkAndResetTransform(&plane->GetTransform(), &collider.GetTransform());
        if (const auto* filter = plane->GetComponent<MeshFilter>())
            collider.AddComponent<MeshCollider>().SetSharedMesh(filter->GetMesh());
        collider.AddComponent<ObjectCollider>().OnTouch.Add(this, &SingleRegionVisualHelper::OnTouch);
    }

    // Unties the asteroid without ending the helper: InitOneSideRegionData calls it and then binds
    // the same region anew. The handle is checked because the asteroid may be gone already.
    void Dispose() {
        ClearSelect();
        if (_asteroid) _asteroid->OnSelectedChangedAction.Remove(this, &SingleRegionVisualHelper::OnSelectedChanged);
        _asteroid = nullptr;
        DestroyObject(std::exchange(_collider, {}).Get());
    }

private:
    void UpdateVisual() const {
        static const int32_t HOLE_CENTER_SHADER_PROP_ID = Shader::PropertyId("_HoleCenter");
        const bool isShown = _visibilityState == VISIBILITY_STATE_ENUM::SHOWN;
        for (const RenderElementHelper* element : {&_planeElement, &_outlineElement, &_edgeElement})
            element->SetActive(isShown);
        if (!isShown) return;
        SetOnRenderer(_planeElement.GetRenderer(), HOLE_CENTER_SHADER_PROP_ID,
                      Vector4{_regionCenterPos.x, _regionCenterPos.y, 0, 0});
        // Without a preset, which happens when the side has no region 0, the meshes keep the
        // colours they came with.
        if (!_colorPreset) return;
        _planeElement.SetColor(Ids::Color(), _colorPreset->GetPlaneColor(_remainingHealthValue));
        _outlineElement.SetColor(Ids::TintColor(), _colorPreset->GetOutlineColor(_remainingHealthValue));
        _edgeElement.SetColor(Ids::TintColor(), _colorPreset->GetEdgeColor(_remainingHealthValue));
    }

    void OnTouch() {
        // The collider can outlast the asteroid, so a touch after that is dropped.
        if (_asteroid) _touched(*_asteroid);
    }

    void OnSelectedChanged(bool isSelected) {
        // Clearing first in both cases means that a repeated selection cannot stack a second copy
        // of the plane or a second run of slices.
        ClearSelect();
        if (isSelected && _holder) Select(_holder);
    }

    void Select(const Handle<SquadWarRegionsVcPropHolder>& holder) {
        static const int32_t GRID_TEXTURE_PROP_ID = Shader::PropertyId("_Grid");
        if (const Handle<Renderer>& plane = _planeElement.GetRenderer()) {
            _fillPlaneElement = RenderElementHelper::CopyOf(*plane);
            PropertyBlock look;
            // The copy takes over the plane's current properties, such as its colour, and only the
            // grid texture is then replaced by plain white.
            plane->GetPropertyBlock(look);
            look.SetTexture(GRID_TEXTURE_PROP_ID, holder->WhiteTexture);
            _fillPlaneElement.GetRenderer()->SetPropertyBlock(&look);
            // Copying the plane copies its children too, among them the collider. It is removed so
            // that only the original catches touches.
            if (Transform* collider = _fillPlaneElement.GetRenderer()->GetTransform().FindChild("collider"))
                DestroyObject(&collider->GetSceneObject());
        }
        // The vertical mesh takes the outline's place during the selection, and ClearSelect swaps
        // them back.
        _outlineElement.SetActive(false);
        _verticalElement.SetActive(true);
        StartOutlineSliceAnimationTask(holder).Forget();
    }

    void ClearSelect() {
        // Stopped before the set is emptied, so that the loop adds no new slice behind it.
        StopOutlineSliceAnimationTask();
        // The set is swapped for an empty one first, so a slice that reports its end meanwhile
        // cannot disturb this loop.
        for (const auto& slice : std::exchange(_singleOutlineSliceHashset, {})) slice->Dispose();
        // A hidden region must not get its outline back just because a selection ended.
        _outlineElement.SetActive(_visibilityState == VISIBILITY_STATE_ENUM::SHOWN);
        _verticalElement.SetActive(false);
        _fillPlaneElement.Dispose();
    }

    // Starts a new slice every SliceCreatePeriod until the token is cancelled or the holder or the
    // edge goes. Slices overlap if they live longer than that: with a period of 0.5 and an
    // animation time of 2 seconds, about four rise at once.
    Task<> StartOutlineSliceAnimationTask(Handle<SquadWarRegionsVcPropHolder> holder) {
        StopOutlineSliceAnimationTask();
        if (!holder) co_return zoLog::Error("Holder is empty");
        if (!_edgeElement.GetRenderer()) co_return zoLog::Error("Edge element is empty");
        const CancellationToken token = _outlineSliceAnimationTaskCts.Restart();
        // The local reference keeps the region alive across the waits. The extra frame at the end
        // of each round lets the loop yield even if the period is zero.
        for (const Ref self(this); holder && _edgeElement.GetRenderer(); co_await Frame::Next(token)) {
            const auto slice =
                New<SingleOutlineSlice>(_edgeElement.GetRenderer().Get(), [self](SingleOutlineSlice& ended) {
                    self->OnOutlineSliceAnimationComplite(ended);
                });
            // Stored before the animation starts, so that its end finds the slice to erase.
            _singleOutlineSliceHashset.insert(slice);
            slice->MakeSingleSliceFedeoutAnimation(token, holder).Forget();
            co_await WaitSeconds(holder->SliceCreatePeriod, token);
        }
    }

    void StopOutlineSliceAnimationTask() { _outlineSliceAnimationTaskCts.Cancel(); }
    void OnOutlineSliceAnimationComplite(SingleOutlineSlice& slice) { _singleOutlineSliceHashset.erase(&slice); }

    std::optional<RegionColorPreset> _colorPreset;
    RenderElementHelper _planeElement, _outlineElement, _edgeElement, _verticalElement;
    RenderElementHelper _fillPlaneElement; // while its asteroid is selected
    Vector2 _regionCenterPos;
    VISIBILITY_STATE_ENUM _visibilityState = VISIBILITY_STATE_ENUM::SHOWN;
    float _remainingHealthValue = 1;
    Callback<void(SquadWarAsteroid&)> _touched;
    Handle<SquadWarAsteroid> _asteroid;
    Handle<SquadWarRegionsVcPropHolder> _holder;
    Handle<SceneObject> _collider;
    std::set<Ref<SingleOutlineSlice>> _singleOutlineSliceHashset;
    RunSlot _outlineSliceAnimationTaskCts;
};

void SquadWarRegionsVC::OnRemoved() {
    // Regions listen to their asteroids and own colliders, so each is untied and not merely
    // dropped.
    for (const auto& region : std::exchange(_allVisualRegions, {})) region->Dispose();
    _allyVisualRegionsMap.Clear();
    _enemyVisualRegionsMap.Clear();
}

// Does nothing without a root or a config. Regions are added to those already held, so it is meant
// to be called once.
void SquadWarRegionsVC::Init() {
    if (!RegionRootTr || !RegionCenterConfigTxt) return;
    const std::vector<SingleRegionRenderers> renderers = FindRenderers(*RegionRootTr);
    std::optional<JsonRegionCenterConfig> config;
    try {
        config = Json::ReadRecord<JsonRegionCenterConfig>(RegionCenterConfigTxt->Text());
    } catch (const Error& error) {
        zoLog::Error(this, error.Message());
    }
    if (!config) return zoLog::Error(this, "Can't load config from json");
    if (!config->regions || !config->enemy_regions)
        return zoLog::Error(this, "Can't create allyRegionCenterMap or enemyRegionCenterMap map");

    for (const bool isEnemy : {false, true}) {
        // Region 0 lends the colours of its materials to its whole side. If there is none, the
        // side goes without a preset.
        const auto first = std::ranges::find_if(
            renderers, [&](const SingleRegionRenderers& one) { return one.IsEnemy == isEnemy && one.Index == 0; });
        std::optional<RegionColorPreset> colors;
        if (first == renderers.end())
            zoLog::Error(this, isEnemy ? "Can't init enemyColorPreset" : "Can't init allyColorPreset");
        else
            colors = CreateRegionColorPresetFromRenders(*first);

        const Centres centres =
            FillRegionCenterMap(isEnemy ? *config->enemy_regions : *config->regions, CenterConfigScale);
        for (const SingleRegionRenderers& region : renderers) {
            if (region.IsEnemy != isEnemy) continue;
            const auto centre = centres.find(region.Index);
            // A region without a centre is logged but still built, with its centre at the origin.
            if (centre == centres.end())
                zoLog::Error(this,
                             Format("Can't find position for render region. /n Is enemy: {0}. Index: {1}.  config "
                                    "from json",
                                    isEnemy, region.Index));
            // The list of both sides serves the wave and the clean-up, and the map of one side
            // serves the dealing out of members. Both hold the same helper.
            const auto& visual = _allVisualRegions.emplace_back(
                New<SingleRegionVisualHelper>(region, centre == centres.end() ? Vector2() : centre->second, colors));
            (isEnemy ? _enemyVisualRegionsMap : _allyVisualRegionsMap).Set(region.Index, visual);
        }
    }
    PeriodicWaveTask().Forget();
}

// Deals the members out to the side's regions one by one. With three members and five regions,
// three regions are shown and two hidden; members beyond the number of regions get none.
void SquadWarRegionsVC::InitOneSideRegionData(Callback<void(SquadWarAsteroid&)> touched,
                                              std::span<const Member> members, Side side) {
    size_t next = 0;
    for (const auto& [index, region] : side == Side::ALLY ? _allyVisualRegionsMap : _enemyVisualRegionsMap) {
        // Unties the region from the asteroid of an earlier call, which allows this method to run
        // again with new members.
        region->Dispose();
        if (next >= members.size()) {
            region->UpdateVisualWithVisualStateAndLogicData(VISIBILITY_STATE_ENUM::HIDEN, /*remainingHealth=*/1);
            continue;
        }
        const auto& [member, asteroid] = members[next++];
        // The share of health left: 50 damage out of 200 gives 0.75. A total below 1 counts as
        // full health, which also avoids dividing by zero. Damage of 250 would give -0.25, which
        // is clamped to 0 below.
        const float left =
            member->HealthDefence >= 1 ? 1 - float(member->DamageDefence) / float(member->HealthDefence) : 1;
        // A member without an asteroid still gets a coloured region, but one that does not react
        // to touch.
        if (asteroid) region->BindAsteroidObj(touched, *asteroid, Holder);
        region->UpdateVisualWithVisualStateAndLogicData(VISIBILITY_STATE_ENUM::SHOWN, Maths::Clamp01(left));
    }
}

void SquadWarRegionsVC::SetWaveValueToRegions(float value) const {
    for (const auto& region : _allVisualRegions) region->ApplyWaveValue(value);
}

// Holds the wave at its start for WavePeriod, sweeps it to the end of the range and begins again.
// With a WaveSpeed of 0.5 and frames of 0.02 seconds the share grows by 0.01 a frame, so a sweep
// takes about two seconds.
Task<> SquadWarRegionsVC::PeriodicWaveTask() {
    ClearPeriodicWaveTask();
    // The token also follows the destruction of this object, so the endless loop ends with it.
    const CancellationToken token = _periodicWaveTaskCts.Restart({DestroyToken()});
    for (; Holder; co_await Frame::Next(token)) {
        SetWaveValueToRegions(Holder->WaveRange.x);
        co_await WaitSeconds(Holder->WavePeriod, token);
        for (float share = 0; Holder && share < 1; co_await Frame::Next(token)) {
            // The clamp makes the last step land exactly on WaveRange.y, and a share of 1 then
            // ends the sweep.
            share = Maths::Clamp01(share + Time::Delta() * Holder->WaveSpeed);
            SetWaveValueToRegions(Maths::Lerp(Holder->WaveRange.x, Holder->WaveRange.y, share));
        }
    }
}

} // namespace orvanta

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
Map::SquadWarRegionsVC() = default;
Map::~SquadWarRegionsVC() = default;

namespace {

struct RegionMeshes {
    bool IsEnemy = false;
    int32_t Index = 0;
    Handle<Renderer> Plane, Outline, Edge, Vertical;

    Handle<Renderer>* Find(std::string_view kind) {
        return kind == "plane"      ? &Plane
               : kind == "outline"  ? &Outline
               : kind == "edge"     ? &Edge
               : kind == "vertical" ? &Vertical
                                    : nullptr;
    }
};

struct RegionColorPreset { // as the materials of the first region have them
    Color Plane, Outline, Edge;

    explicit RegionColorPreset(const RegionMeshes& region)
        : Plane(ColorOf(region.Plane, Ids::Color()))
        , Outline(ColorOf(region.Outline, Ids::TintColor()))
        , Edge(ColorOf(region.Edge, Ids::TintColor())) {}

    static Color ColorOf(const Handle<Renderer>& renderer, int32_t property) {
        const Handle<Material> look = renderer ? renderer->SharedMaterial() : nullptr;
        return look ? look->GetColor(property) : Color{1, 0, 1, 1};
    }
};

struct JsonRegion {
    int64_t pointIndex = 0;
    std::vector<double> pos;

    BOOST_DESCRIBE_CLASS(JsonRegion, (), (pointIndex, pos), (), ())
};

struct JsonRegionCenterConfig {
    std::optional<std::vector<JsonRegion>> regions, enemy_regions;

    BOOST_DESCRIBE_CLASS(JsonRegionCenterConfig, (), (regions, enemy_regions), (), ())
};

using Centres = std::map<int32_t, Vector2>;

Centres FillRegionCenterMap(const std::vector<JsonRegion>& regions, float scale) {
    Centres centres;
    for (const JsonRegion& region : regions) {
        if (region.pos.size() < 3) continue;
        const Vector2 centre{float(region.pos[0]) * scale, -float(region.pos[2]) * scale};
        if (!centres.emplace(int32_t(region.pointIndex), centre).second)
            zoLog::Error(Format("Region index {0} already exist. Check region config json", region.pointIndex));
    }
    return centres;
}

std::vector<RegionMeshes> FindMeshes(const Transform& root) {
    std::vector<RegionMeshes> found;
    for (Renderer* renderer : root.GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive)) {
        const Transform* region = renderer->GetTransform().Parent();
        const bool isPart = region && !renderer->Name().starts_with("region");
        std::vector<std::string> parts =
            Strings::Split(isPart ? region->Name() + "_" + renderer->Name() : renderer->Name(), '_');
        if (parts[0] != "region") continue;
        const bool isEnemy = parts.size() > 1 && parts[1] == "enemy";
        if (isEnemy) parts.erase(parts.begin() + 1);
        const std::optional<int32_t> index = parts.size() > 2 ? Strings::ParseInt(parts[1]) : std::nullopt;
        if (!index) {
            zoLog::Error("SquadWarRegionsVC", "No region is called " + renderer->Name());
            continue;
        }
        auto known = std::ranges::find_if(
            found, [&](const RegionMeshes& one) { return one.IsEnemy == isEnemy && one.Index == *index; });
        if (known == found.end()) known = found.insert(known, RegionMeshes{isEnemy, *index});
        if (Handle<Renderer>* mesh = known->Find(parts[2])) *mesh = renderer;
    }
    return found;
}

} // namespace

class Map::SingleRegionVisualHelper : public RefCounted {
public:
    SingleRegionVisualHelper(RegionMeshes meshes, Vector2 centre, std::optional<RegionColorPreset> colors)
        : _meshes(std::move(meshes))
        , _regionCenterPos(centre)
        , _colorPreset(colors) {
        Show(_meshes.Vertical, false);
        UpdateVisual(/*isShown=*/true, /*remainingHealth=*/1);
    }

    void UpdateVisual(bool isShown, float remainingHealth) {
        static const int32_t holeCenter = Shader::PropertyId("_HoleCenter");
        _isShown = isShown;
        for (const Handle<Renderer>& mesh : {_meshes.Plane, _meshes.Outline, _meshes.Edge}) Show(mesh, isShown);
        if (!isShown) return;
        SetOnRenderer(_meshes.Plane, holeCenter, Vector4{_regionCenterPos.x, _regionCenterPos.y, 0, 0});
        if (!_colorPreset) return;
        const float opacity = 0.3f + 0.7f * remainingHealth;
        SetOnRenderer(_meshes.Plane, Ids::Color(), Faded(_colorPreset->Plane, opacity));
        SetOnRenderer(_meshes.Outline, Ids::TintColor(), Faded(_colorPreset->Outline, opacity));
        SetOnRenderer(_meshes.Edge, Ids::TintColor(), Faded(_colorPreset->Edge, opacity));
    }

    void ApplyWaveValue(float value) {
        static const int32_t startRadius = Shader::PropertyId("_WaveStartRadius");
        if (!_isShown) return;
        SetOnRenderer(_meshes.Plane, startRadius, value);
        SetOnRenderer(_fillPlane, startRadius, value);
    }

    // The region shows whether its asteroid is selected.
    void BindAsteroidObj(Callback<void(SquadWarAsteroid&)> touched, SquadWarAsteroid& asteroid,
                         const Handle<SquadWarRegionsVcPropHolder>& holder) {
        _touched = std::move(touched);
        _asteroid = &asteroid;
        _holder = holder;
        asteroid.SetPosition({_regionCenterPos.x, 0, _regionCenterPos.y});
        asteroid.OnSelectedChangedAction.Add(this, &SingleRegionVisualHelper::OnSelectedChanged);
        if (!_meshes.Plane) return;
        SceneObject& collider = SceneObject::Create("collider");
        _collider = &collider;
        collider.SetLayer(_meshes.Plane->GetSceneObject().Layer());
        TransformHelper::LinkAndResetTransform(&_meshes.Plane->GetTransform(), &collider.GetTransform());
        if (const auto* filter = _meshes.Plane->GetComponent<MeshFilter>())
            collider.AddComponent<MeshCollider>().SetSharedMesh(filter->GetMesh());
        collider.AddComponent<ObjectCollider>().OnTouch.Add(this, &SingleRegionVisualHelper::OnTouch);
    }

    void Release() {
        ClearSelect();
        if (_asteroid) _asteroid->OnSelectedChangedAction.Remove(this, &SingleRegionVisualHelper::OnSelectedChanged);
        _asteroid = nullptr;
        DestroyObject(std::exchange(_collider, {}).Get());
    }

private:
    static void Show(const Handle<Renderer>& mesh, bool isShown) {
        if (mesh) mesh->GetSceneObject().SetActive(isShown);
    }

    void OnTouch() {
        if (_asteroid) _touched(*_asteroid);
    }

    void OnSelectedChanged(bool isSelected) {
        ClearSelect();
        if (isSelected && _holder) Select();
    }

    void Select() {
        static const int32_t grid = Shader::PropertyId("_Grid");
        if (_meshes.Plane) {
            _fillPlane = SceneObject::Instantiate(*_meshes.Plane);
            PropertyBlock look;
            _meshes.Plane->GetPropertyBlock(look);
            look.SetTexture(grid, _holder->WhiteTexture);
            _fillPlane->SetPropertyBlock(&look);
            if (Transform* collider = _fillPlane->GetTransform().FindChild("collider"))
                DestroyObject(&collider->GetSceneObject());
        }
        Show(_meshes.Outline, false);
        Show(_meshes.Vertical, true);
        if (!_meshes.Edge) return zoLog::Error("Edge element is empty");
        if (!_holder->SliceMat) return zoLog::Error("Parameter holder empty or has not enough params");
        StartOutlineSliceAnimationTask(_slices.Restart()).Forget();
    }

    void ClearSelect() {
        _slices.Cancel();
        if (_fillPlane) DestroyObject(&std::exchange(_fillPlane, {})->GetSceneObject());
        Show(_meshes.Outline, _isShown);
        Show(_meshes.Vertical, false);
    }

    Task<> StartOutlineSliceAnimationTask(CancellationToken token) {
        for (const Ref self(this); _meshes.Edge && _holder; co_await Frame::Next(token)) {
            MakeSingleSliceFedeoutAnimation(*SceneObject::Instantiate(*_meshes.Edge), token).Forget();
            co_await WaitSeconds(_holder->SliceCreatePeriod, token);
        }
    }

    Task<> MakeSingleSliceFedeoutAnimation(Renderer& copy, CancellationToken token) {
        static const int32_t sliceValue = Shader::PropertyId("_SliceValue");
        const Handle<Renderer> slice = &copy;
        const Vector3 start = slice->GetTransform().Position();
        slice->SetSharedMaterial(_holder->SliceMat);
        co_await Ramp(_holder->SliceAnimationTime, token, [&, look = _holder](float share) {
            if (!slice || !look) return;
            slice->GetTransform().SetPosition(start + Vector3{0, look->SliceVerticalOffsetCurve.Evaluate(share), 0});
            SetOnRenderer(slice, sliceValue, look->SliceValueCurve.Evaluate(share));
            SetOnRenderer(slice, Ids::Color(), look->SliceColorGradient.Evaluate(share));
        }).Quietly();
        if (slice) DestroyObject(&slice->GetSceneObject());
    }

    RegionMeshes _meshes;
    Vector2 _regionCenterPos;
    std::optional<RegionColorPreset> _colorPreset;
    bool _isShown = true;
    Callback<void(SquadWarAsteroid&)> _touched;
    Handle<SquadWarAsteroid> _asteroid;
    Handle<SquadWarRegionsVcPropHolder> _holder;
    Handle<SceneObject> _collider;
    Handle<Renderer> _fillPlane; // while its asteroid is selected
    RunSlot _slices;
};

void Map::OnRemoved() {
    for (const Regions& regions : std::exchange(_regions, {}))
        for (const auto& region : regions) region->Release();
}

void Map::Init() {
    if (!RegionRootTr || !RegionCenterConfigTxt) return;
    const std::vector<RegionMeshes> meshes = FindMeshes(*RegionRootTr);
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
        const auto first = std::ranges::find_if(
            meshes, [&](const RegionMeshes& one) { return one.IsEnemy == isEnemy && one.Index == 0; });
        std::optional<RegionColorPreset> colors;
        if (first == meshes.end())
            zoLog::Error(this, isEnemy ? "Can't init enemyColorPreset" : "Can't init allyColorPreset");
        else
            colors.emplace(*first);

        const Centres centres =
            FillRegionCenterMap(isEnemy ? *config->enemy_regions : *config->regions, CenterConfigScale);
        for (const RegionMeshes& region : meshes) {
            if (region.IsEnemy != isEnemy) continue;
            const auto centre = centres.find(region.Index);
            if (centre == centres.end())
                zoLog::Error(this,
                             Format("Can't find position for render region. /n Is enemy: {0}. Index: {1}.  config "
                                    "from json",
                                    isEnemy, region.Index));
            _regions[isEnemy].push_back(
                New<SingleRegionVisualHelper>(region, centre == centres.end() ? Vector2() : centre->second, colors));
        }
    }
    if (Holder) PeriodicWaveTask(_periodicWave.Restart({DestroyToken()})).Forget();
}

void Map::InitOneSideRegionData(Callback<void(SquadWarAsteroid&)> touched, std::span<const Member> members, Side side) {
    const Regions& regions = _regions.at(size_t(side));
    for (size_t i = 0; i < regions.size(); ++i) {
        regions[i]->Release();
        if (i >= members.size()) {
            regions[i]->UpdateVisual(/*isShown=*/false, /*remainingHealth=*/1);
            continue;
        }
        const SquadWarMember& member = *members[i].Data;
        const float left =
            member.HealthDefence >= 1 ? 1 - float(member.DamageDefence) / float(member.HealthDefence) : 1;
        if (members[i].Asteroid) regions[i]->BindAsteroidObj(touched, *members[i].Asteroid, Holder);
        regions[i]->UpdateVisual(/*isShown=*/true, Maths::Clamp01(left));
    }
}

void Map::SetWaveValueToRegions(float value) const {
    for (const Regions& regions : _regions)
        for (const auto& region : regions) region->ApplyWaveValue(value);
}

Task<> Map::PeriodicWaveTask(CancellationToken token) {
    for (; Holder; co_await Frame::Next(token)) {
        SetWaveValueToRegions(Holder->WaveRange.x);
        co_await WaitSeconds(Holder->WavePeriod, token);
        for (float share = 0; Holder && share < 1; co_await Frame::Next(token)) {
            share = Maths::Clamp01(share + Time::Delta() * Holder->WaveSpeed);
            SetWaveValueToRegions(Maths::Lerp(Holder->WaveRange.x, Holder->WaveRange.y, share));
        }
    }
}

} // namespace orvanta

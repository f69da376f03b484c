// The lights of one camera's picture, and the shadows of the strongest one that throws any.
#include "engine/draw/CameraPass.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Material.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Painter.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// Alpha does not count: white at intensity 0.5 gives 1.5 and beats pure red at 1, which gives 1.
static float Strength(const Light& light) {
    const Color tint = light.Tint();
    return light.Intensity() * (tint.r + tint.g + tint.b);
}

// PaintShadows reads the _shadowLight chosen here, so this has to run first for the same picture.
void CameraPass::PrepareLights() {
    _shadowLight = nullptr;
    std::array<const Light*, 64> lights;
    size_t count = 0;
    const uint32_t seen = static_cast<uint32_t>(_camera.CullingMask());
    DrawWorld::Get().Lights.ForEach([&](const Light& light) {
        if (!(static_cast<uint32_t>(light.CullingMask()) & seen) || count == lights.size()) return;
        lights[count++] = &light;
        if (light.CastsShadows() && (!_shadowLight || Strength(light) > Strength(*_shadowLight))) _shadowLight = &light;
    });
    const auto used = std::span(lights).first(count);
    // Each layer has room for four lights, so with the strongest first the weak ones are left out.
    std::ranges::sort(used, std::greater(), [](const Light* light) { return Strength(*light); });

    _room.LightsByLayer.assign(32, {});
    for (int32_t layer = 0; layer < 32; ++layer) {
        LightBlock& block = _room.LightsByLayer[layer];
        int32_t place = 0;
        for (const Light* light : used) {
            if (place == 4 || !(static_cast<uint32_t>(light->CullingMask()) >> layer & 1)) continue;
            const Vector3 towards = light->GetTransform().Forward() * -1.0f;
            const Color color = light->Tint() * light->Intensity();
            block.Directions[place] = {towards.x, towards.y, towards.z, light == _shadowLight ? 1.0f : 0.0f};
            block.Colors[place++] = {color.r, color.g, color.b, 0};
        }
    }
}

// Where each map ends, as shares of the shadow distance.
static int32_t FindSplits(std::array<float, 4>& ends) {
    // Any count but 4 and 2 means one map; the ends that no map uses stay at 1.
    const Vector3 four = QualitySettings::ShadowCascade4Split;
    switch (QualitySettings::ShadowCascades) {
    case 4:
        ends = {four.x, four.y, four.z, 1};
        return 4;
    case 2:
        ends = {QualitySettings::ShadowCascade2Split, 1, 1, 1};
        return 2;
    default:
        ends = {1, 1, 1, 1};
        return 1;
    }
}

// The light's own view of what the camera sees between two distances: a box along the light. A stable one keeps its
// size and moves in whole texels, so that edges do not crawl while the camera moves.
Matrix4 CameraPass::ShadowBox(const Light& light, float nearest, float farthest, int32_t pixels) const {
    // In the light's own space, which `back` leads to, the box lies along the axes.
    const Quaternion turn = light.GetTransform().Rotation(), back = Inverse(turn);
    BoxBuilder seen;
    Vector3 middle;
    std::array<Vector3, 8> corners;
    for (int i = 0; i < 8; ++i) {
        // The bits of i choose right, top and far: 5 is the right bottom corner at the farthest
        // distance.
        corners[i] =
            back * _camera.ViewportToWorld({i & 1 ? 1.0f : 0.0f, i & 2 ? 1.0f : 0.0f, i & 4 ? farthest : nearest});
        seen.Add(corners[i]);
        middle += corners[i] / 8;
    }
    Bounds box = seen.Result();
    if (QualitySettings::ShadowProjection == 1) {
        float radius = 0;
        for (const Vector3& corner : corners) radius = std::max(radius, Length(corner - middle));
        // Rounding up to sixteenths, as 10.02 to 10.0625, keeps tiny differences in the corners
        // from changing the texel size.
        radius = std::ceil(radius * 16) / 16;
        const float texel = radius * 2 / static_cast<float>(pixels);
        // With radius 8 and 1024 pixels a texel is 0.015625 wide, and a middle at 1.02 moves to 65
        // texels, 1.015625. Depth needs no such steps, since it moves nothing sideways.
        box = {{std::round(middle.x / texel) * texel, std::round(middle.y / texel) * texel, middle.z},
               {radius, radius, radius}};
    }
    const float offset = std::max(QualitySettings::ShadowNearPlaneOffset, 0.0f);
    // The eye stands at the near side of the box, moved back by the offset so that casters in
    // front of the box still fall into the depth.
    const Vector3 eye{box.center.x, box.center.y, box.center.z - box.extents.z - offset};
    const float depth = std::max(box.extents.z * 2 + offset, 0.01f);
    Matrix4 projection;
    projection.m[0] = 1 / std::max(box.extents.x, 1e-3f);
    projection.m[5] = 1 / std::max(box.extents.y, 1e-3f);
    // Depth 0 to `depth` becomes -1 to 1: with a depth of 20, a point at 5 lands at 5 * 2 / 20 - 1
    // = -0.5.
    projection.m[10] = 2 / depth;
    projection.m[14] = -1;
    return projection * Inverse(Placement(turn * eye, turn, {1, 1, 1}));
}

// A camera high above a map looks through empty air first, and nothing above the highest caster lies in a shadow. So
// the shadow distance counts from where the view sinks below that height, in steps, to keep the map's size steady.
static float ShadowStart(const Camera& camera, float highest) {
    constexpr float Step = 8;
    const float nearest = camera.NearClip(), farthest = camera.FarClip();
    float share = 1;
    for (int i = 0; i < 4; ++i) {
        const float x = float(i & 1), y = float(i >> 1);
        const float from = camera.ViewportToWorld({x, y, nearest}).y, to = camera.ViewportToWorld({x, y, farthest}).y;
        if (from <= highest) return nearest;
        // From height 50 down to -50 with the highest caster at 10, the ray gets there after 40 /
        // 100 = 0.4 of its way; the earliest of the four rays counts.
        if (to < highest) share = std::min(share, (from - highest) / (from - to));
    }
    // Rounding down keeps the start before that point: with clips at 0.3 and 500.3, a share of
    // 0.41 means 205, which becomes 200, so the start is 200.3.
    return nearest + std::floor((farthest - nearest) * share / Step) * Step;
}

void CameraPass::PaintShadows() {
    // Each early return below leaves the number of maps at 0.
    _frame.ShadowParams = {};
    if (!_shadowLight || QualitySettings::Shadows == ShadowMode::Disabled || QualitySettings::ShadowDistance <= 0)
        return;
    const int32_t size = 512 << std::clamp(QualitySettings::ShadowResolution, 0, 3);
    std::array<float, 4> ends;
    const int32_t maps = FindSplits(ends);
    const uint32_t mask =
        static_cast<uint32_t>(_camera.CullingMask()) & static_cast<uint32_t>(_shadowLight->CullingMask());

    DrawList& calls = _room.ShadowCalls;
    calls.Clear();
    float highest = -INFINITY;
    for (Renderer* renderer : DrawWorld::Get().Renderers()) {
        if (!renderer || renderer->CastsShadows() == ShadowCasting::Off) continue;
        if (!(mask >> renderer->GetSceneObject().Layer() & 1)) continue;
        const size_t before = calls.Calls().size();
        renderer->CollectShadow(_camera, calls);
        // One that added nothing must not raise `highest`, or the shadows would start too early.
        if (calls.Calls().size() == before) continue;
        const Bounds box = renderer->WorldBounds();
        highest = std::max(highest, box.center.y + box.extents.y);
    }
    if (calls.Calls().empty()) return;
    const float start = ShadowStart(_camera, highest);
    // Shadows end at the far clip at the latest: with 300 there and a start at 200, a setting of
    // 150 leaves 100.
    const float distance = std::min(QualitySettings::ShadowDistance, _camera.FarClip() - start);
    for (float& end : ends) end = start + end * distance;

    Painter& painter = Painter::Get();
    painter.BeginShadows(size, maps);
    painter.SetBones(calls.Bones());
    for (int32_t map = 0; map < maps; ++map) {
        const float nearest = map == 0 ? start : ends[map - 1];
        const Matrix4 box = ShadowBox(*_shadowLight, nearest, std::max(ends[map], nearest + 0.01f), size);
        painter.BeginShadowMap(map, box);
        // These lengths turn a radius in the world into one in the map, where the box runs from -1
        // to 1. Depth is not tested.
        const float scale = Length({box.m[0], box.m[4], box.m[8]}), upScale = Length({box.m[1], box.m[5], box.m[9]});
        for (const DrawCall& call : calls.Calls()) {
            if (call.Queue >= RenderQueue::Transparent) continue;
            const Vector3 place = TransformPoint(box, call.Middle);
            if (std::abs(place.x) <= 1 + call.Radius * scale && std::abs(place.y) <= 1 + call.Radius * upScale)
                painter.PaintShadow(call);
        }

        // This is the size of one map in the shared picture.
        const float width = maps > 1 ? 0.5f : 1, height = maps > 2 ? 0.5f : 1;
        // It leads from -1 to 1 into the map's own part: the last of four has its middle at 0.25 +
        // 0.5 = 0.75 in both directions.
        const Matrix4 place{{width / 2, 0, 0, 0, 0, height / 2, 0, 0, 0, 0, 0.5f, 0, width / 2 + map % 2 * width,
                             height / 2 + map / 2 * height, 0.5f, 1}};
        _frame.ShadowMaps[map] = place * box;
        (&_frame.ShadowEnds.x)[map] = ends[map];
    }
    painter.EndShadows();
    const float softness = QualitySettings::Shadows == ShadowMode::HardAndSoft ? 1.0f : 0.0f;
    _frame.ShadowParams = {static_cast<float>(maps), 1.0f / static_cast<float>(size * (maps > 1 ? 2 : 1)), softness, 0};
}

} // namespace orvanta

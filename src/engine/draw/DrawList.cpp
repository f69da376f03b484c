/*
 * Gathers the meshes to draw and the bone rows of skins in two flat lists. Items from outside are
 * turned into draw calls, and both ways of adding end in the one that numbers them. For a skin,
 * StartSkin comes first and gives the number that its bones, added after it, count from.
 */
#include "engine/draw/DrawCall.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

namespace orvanta {

DrawList::DrawList() = default;
DrawList::~DrawList() = default;
DrawSource::~DrawSource() = default;

void DrawList::Clear() {
    _calls.clear();
    _bones.clear();
}

void DrawList::Add(const DrawCall& call) {
    _calls.push_back(call);
    // Read after the push, so the first call gets 1; a number the caller had set is overwritten.
    _calls.back().Turn = static_cast<int32_t>(_calls.size());
}

void DrawList::Add(const DrawItem& item) {
    if (!item.Geometry || !item.Look) return;
    DrawCall call;
    call.Geometry = item.Geometry.Get();
    call.Look = item.Look.Get();
    call.Values[0] = item.Values;
    call.Placement = item.Placement;
    call.Distance = item.Distance;
    call.Layer = item.Layer;
    call.SortingOrder = item.SortingOrder;
    // An item whose material has an earlier queue is raised to Transparent, and a later queue is
    // kept.
    call.Queue = std::max(item.Look->Queue(), RenderQueue::Transparent);
    call.StencilTest = item.StencilTest;
    call.StencilWrite = item.StencilWrite;
    Add(call);
}

// Devices bind buffers from multiples of 256 bytes on: 16 bones fill three of those.
int32_t DrawList::StartSkin() {
    // Rounds up to whole blocks of 48 rows: after a skin of 5 bones there are 15 rows, which are
    // filled up to 48, and the next skin starts at bone 16.
    _bones.resize((_bones.size() + 47) / 48 * 48);
    return static_cast<int32_t>(_bones.size() / 3);
}

void DrawList::AddBone(const Matrix4& placement) {
    const float* m = placement.m;
    // The matrix is stored column by column, so a row takes every fourth number, with the shift in
    // its last place.
    for (int row = 0; row < 3; ++row) _bones.push_back({m[row], m[4 + row], m[8 + row], m[12 + row]});
}

} // namespace orvanta

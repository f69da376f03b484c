// Ribbons that face the camera: along given points, or behind a moving object.
#pragma once

#include "engine/draw/Renderer.h"

namespace orvanta {

// The setters only store values. Collect reads them all again, so a change shows with the next one
// and nothing has to be marked as changed.
class LineRenderer final : public Renderer {
public:
    ~LineRenderer() override;
    LineRenderer();

    int32_t PointCount() const { return static_cast<int32_t>(_points.size()); }
    void SetPointCount(int32_t count);
    Vector3 Point(int32_t index) const;
    void SetPoint(int32_t index, const Vector3& point);
    // A view into the line's own list: it must not be used after SetPoints or SetPointCount, which
    // may move the points.
    std::span<const Vector3> Points() const { return _points; }
    void SetPoints(std::span<const Vector3> points);
    float StartWidth() const { return _startWidth; }
    void SetStartWidth(float width) { _startWidth = width; }
    float EndWidth() const { return _endWidth; }
    void SetEndWidth(float width) { _endWidth = width; }
    bool UsesWorldSpace() const { return _usesWorldSpace; }
    void SetUsesWorldSpace(bool world) { _usesWorldSpace = world; }

    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;

private:
    Material* MissingMaterial() const override;

    std::vector<Vector3> _points;
    float _startWidth = 1, _endWidth = 1;
    // When false, the points are in the object's own space and follow its transform; the widths
    // stay in world units either way.
    bool _usesWorldSpace = true;
    Ref<Mesh> _ribbon;
};

// The owner of the object sets no points here: the path is whatever Step has recorded since the
// trail was last switched on or cleared.
class TrailRenderer final : public Renderer {
public:
    enum class TextureMode : uint8_t { Stretch, Tile };
    BOOST_DESCRIBE_NESTED_ENUM(TextureMode, Stretch, Tile)

    ~TrailRenderer() override;
    TrailRenderer();

    float Time() const { return _time; }
    // Spots that are too old for a shorter time go at the next Step, not at once.
    void SetTime(float seconds) { _time = seconds; }
    TextureMode GetTextureMode() const { return _textureMode; }
    void SetTextureMode(TextureMode mode) { _textureMode = mode; }
    float StartWidth() const { return _startWidth; }
    void SetStartWidth(float width) { _startWidth = width; }
    float EndWidth() const { return _endWidth; }
    void SetEndWidth(float width) { _endWidth = width; }
    void Clear();

    Bounds WorldBounds() const override;
    void Collect(const Camera& camera, DrawList& into) override;
    void EngineSwitched(bool on) override;
    void Step(); // once a frame, after the late updates

private:
    Material* MissingMaterial() const override;
    struct Spot {
        Vector3 Place;
        // The Time::Now of the Step that recorded it, which later steps measure its age from.
        float Born;
    };
    std::vector<Spot> _spots; // oldest first
    float _time = 5, _startWidth = 1, _endWidth = 1;
    TextureMode _textureMode = TextureMode::Stretch;
    Ref<Mesh> _ribbon;
};

} // namespace orvanta

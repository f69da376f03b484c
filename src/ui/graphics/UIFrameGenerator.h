#pragma once

#include "ui/graphics/UIGenerator.h"

namespace orvanta {

struct RectCorners {
    float BL = 0, TL = 0, TR = 0, BR = 0;
    float Get(int32_t index) const;
    void Set(int32_t index, float value);
};
BOOST_DESCRIBE_STRUCT(RectCorners, (), (BL, TL, TR, BR))

// A band around the rectangle with square, cut or rounded corners. Its texture runs once around it: u from 0 to 1, v
// from 0 at the inner edge to 1 at the outer one.
class UIFrameGenerator : public UIGenerator {
public:
    ~UIFrameGenerator() override;

    float FrameWidth = 15;
    // Tells how far the frame grows beyond the rectangle.
    float FrameOffset = 0;
    // Tells where across the band its length is measured.
    float FrameUvReferenceLine = 0.5f;
    RectCorners CutCorners_Inner, CutCorners_Outer;
    // It rounds the corners.
    bool UseChamfer = false;
    int32_t NumChamferSegments = 8;
    float ChamferSize_Inner = 20, ChamferSize_Outer = 20;
    // They are factors of the sizes.
    RectCorners ChamferK_Inner{1, 1, 1, 1}, ChamferK_Outer{1, 1, 1, 1};
    // These segments lead into each outer rounding.
    int32_t NumOuterChamferStraightSegments = 2;
    bool GeneratePlanarUV = false;
    // Channel 0 replaces the coordinates above.
    int32_t PlanarUVChannel = 1;

    // The share is that of the inner edge's rectangle.
    Vector2 ApplyRectTransform(const Vector2& share) const override;
    void Generate();
    std::span<const UiVertex> Vertices() const { return m_verts; }
    int32_t PointsInRow() const { return m_numPointsInRow; }
    float Perimeter() const { return m_perimeter; }

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    // Is a sharp point, with the directions to its neighbours.
    struct FramePoint {
        Vector2 Position, DirToNext, DirToPrev;
    };
    // Is one point, or two where the corner is cut.
    struct FrameCorner {
        Vector2 PosWorld;
        float Cut = 0;
        std::array<FramePoint, 2> FramePoints;
    };
    using Outline = std::array<FrameCorner, 4>;

    Outline CreateBaseFrame(const RectCorners& cuts, float grow) const;
    static void CreateBaseFrameCornerPoints(int32_t previous, int32_t own, int32_t next, float cut, Outline& corners);
    void AddRow(const Outline& corners, const Outline& others, bool isOuter);
    void ChamferCorner(int32_t index, const FrameCorner& corner, const FrameCorner& other, float size, bool straight);
    void ChamferPointSimple(const FramePoint& point, float size, int32_t segments);
    void ChamferPoint_wStraightSegment(const FramePoint& point, float size, float innerOffset, int32_t chamferSegments,
                                       int32_t straightBefore, int32_t straightAfter);
    void MakeVertices();
    void MakePlanarUv();

    // The inner row comes first, then the outer one.
    std::vector<Vector2> m_positions;
    int32_t m_numPointsInRow = 0;
    float m_perimeter = 0;
    std::vector<UiVertex> m_verts;
    BOOST_DESCRIBE_CLASS(UIFrameGenerator, (UIGenerator),
                         (FrameWidth, FrameOffset, FrameUvReferenceLine, CutCorners_Inner, CutCorners_Outer, UseChamfer,
                          NumChamferSegments, ChamferSize_Inner, ChamferK_Inner, ChamferSize_Outer, ChamferK_Outer,
                          NumOuterChamferStraightSegments, GeneratePlanarUV, PlanarUVChannel),
                         (), ())
};

} // namespace orvanta

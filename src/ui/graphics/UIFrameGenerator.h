#pragma once

#include "ui/graphics/UIGenerator.h"

namespace orvanta {

struct RectCorners { // a number for each corner, in this order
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
    float FrameOffset = 0;             // how far it grows beyond the rectangle
    float FrameUvReferenceLine = 0.5f; // where across the band its length is measured
    RectCorners CutCorners_Inner, CutCorners_Outer;
    bool UseChamfer = false; // round the corners
    int32_t NumChamferSegments = 8;
    float ChamferSize_Inner = 20, ChamferSize_Outer = 20;
    // Factors of the sizes.
    RectCorners ChamferK_Inner{1, 1, 1, 1}, ChamferK_Outer{1, 1, 1, 1};
    int32_t NumOuterChamferStraightSegments = 2; // that lead into each outer rounding
    bool GeneratePlanarUV = false;               // over the inner edge's rectangle
    int32_t PlanarUVChannel = 1;                 // 0 replaces the coordinates above

    Vector2 ApplyRectTransform(const Vector2& share) const override; // of the inner edge's rectangle
    void Generate();
    std::span<const UiVertex> Vertices() const { return m_verts; } // the inner row, then the outer one
    int32_t PointsInRow() const { return m_numPointsInRow; }
    float Perimeter() const { return m_perimeter; }

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    struct FramePoint { // a sharp one, with the directions to its neighbours
        Vector2 Position, DirToNext, DirToPrev;
    };
    struct FrameCorner { // one point, or two where it is cut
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

    std::vector<Vector2> m_positions; // the inner row, then the outer one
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

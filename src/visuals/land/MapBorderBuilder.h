#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Mesh;
class MeshFilter;
class Renderer;

struct ChangeCell {
    int32_t x = 0, y = 0;
    bool is_busy = false;
};

class MapBorderPatternHolder : public DataAsset { // the piece of outline for each way in which four cells can be busy
public:
    struct BorderPatternDecs {
        bool RUp = false, RDown = false, LDown = false, LUp = false, needFill = false;
        Handle<Mesh> sampleMesh;

        BOOST_DESCRIBE_CLASS(BorderPatternDecs, (), (RUp, RDown, LDown, LUp, needFill, sampleMesh), (), ())
    };

    ~MapBorderPatternHolder() override;

    std::vector<BorderPatternDecs> PatternList;

    BOOST_DESCRIBE_CLASS(MapBorderPatternHolder, (DataAsset), (PatternList), (), ())
};

// The outline around the busy cells of a map: one mesh, made of a piece at each corner between four cells.
class MapBorderBuilder : public Component {
public:
    enum class VISUAL_STATE : int32_t { HIDDEN = 0, SHOW, PULSE, FADEOUT };
    enum CornerBitMask : uint8_t { LU = 1, RU = 2, LD = 4, RD = 8 };

    ~MapBorderBuilder() override;
    void OnEnable() override { SetMapBorderOpacity(0); }
    void OnFrame() override;

    Handle<MapBorderPatternHolder> PatternHolder;
    Handle<MeshFilter> BorderMeshFilter;
    Handle<Renderer> BorderRenderer;
    Color BorderColor, BorderColorFadeout;   // at opacity 1 and 0
    AnimationCurve PulseCurve, FadeoutCurve; // opacity over seconds

    // Cell (x, y) stands at y * width + x; rows run towards negative z.
    void CreateAndFillCellGrid(uint16_t width, uint16_t height, float cellSize,
                               const std::vector<bool>& startCellBusyArray);
    void UpdateNodeState(std::span<const ChangeCell> changes);
    void ReleaseAllResourse();
    static uint8_t CreateBitMask(bool lu, bool ru, bool ld, bool rd) { return lu * LU + ru * RU + ld * LD + rd * RD; }

    void SetVisualState(VISUAL_STATE state);
    void SetMapBorderOpacity(float opacity);
    void UpdateVisual(float dt);

private:
    void TryPrepareBorderPatternDictionary();
    bool IsBusy(int32_t x, int32_t y) const; // nothing outside the map is
    void CheckNodeForPattern(int32_t column, int32_t row);
    void BuildMesh();

    std::array<Handle<Mesh>, 16> m_borderPatternDictionary; // by mask; none: nothing is drawn
    std::vector<bool> m_cellGridArray;
    int32_t m_mapWidthInCell = 0, m_mapHeightInCell = 0;
    float _cellSize = 1;
    std::map<int32_t, uint8_t> m_borderNodeSet; // the corners that draw a piece, with their masks
    Handle<Mesh> m_mesh;
    VISUAL_STATE m_currentVisualState = VISUAL_STATE::HIDDEN;
    float m_currentTime = 0;

    BOOST_DESCRIBE_CLASS(MapBorderBuilder, (Component),
                         (PatternHolder, BorderMeshFilter, BorderRenderer, BorderColor, BorderColorFadeout, PulseCurve,
                          FadeoutCurve),
                         (), ())
};

} // namespace orvanta

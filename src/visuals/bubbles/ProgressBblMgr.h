#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class Camera;
class Mesh;
class ProgressBblPropHolder;
class Sprite;
class Transform;

// The small bars over the objects of a map: hit points, a cooldown, a time left, with level and badge. There are
// hundreds, so they are no elements of the interface but one mesh of sprites in pixel size, drawn over all else that
// the map's camera shows.
class ProgressBblMgr : public SubsystemMgrBase<ProgressBblMgr> {
public:
    enum class PROGRESS_TYPE_ENUM : int32_t {
        MAP_LITE = 0,
        MAP_MID = 1,
        MAP_HEAVY = 2,
        HERO = 3,
        TOWER = 4,
        TOWER_HEAVY = 5,
        LIFETIME = 6
    };
    BOOST_DESCRIBE_NESTED_ENUM(PROGRESS_TYPE_ENUM, MAP_LITE, MAP_MID, MAP_HEAVY, HERO, TOWER, TOWER_HEAVY, LIFETIME)
    enum class DRAW_METOD_ENUM : int32_t { SIMPLE = 0, STRETCH = 1, SLICE = 2 }; // whole, or squeezed to its fill

    struct ProgressBarBubble : RefCounted {      // its owner writes what it should show
        Handle<Transform> ObjectTransform;       // followed
        float CurrentValue = 0;                  // 0..1
        float InertionValue = 0;                 // drains down to it
        bool NeedStartBlink = false;             // a request
        float BlinkValue = 0;                    // 1..0
        bool HoldStartHideTimer = false;         // it never hides by time
        bool NeedResetStartHideTimer = false;    // a request: show it again
        float StartHideTimer = 0, FadeValue = 0; // 1..0
        PROGRESS_TYPE_ENUM Type = PROGRESS_TYPE_ENUM::MAP_LITE;
        bool IsEnemy = false;
        std::optional<Color32> OwnColor; // of its fill, in place of its side's
        int32_t Lvl = 0;
        bool Boosted = false;   // the level may take the colour for that
        float HeightOffset = 0; // over the object, in the world
        bool IconExist = false;
        int32_t IconIndex = 0;
        Color32 IconColor{255, 255, 255, 255};
    };

    static constexpr float X1_EDGE_RESOLUTION = 900; // pixels of the smaller side, from which the large set is used

    Ref<ProgressBarBubble> CreateAndRegistryProgressBarBubble(Transform& transform, PROGRESS_TYPE_ENUM type,
                                                              bool isEnemy, float heightOffset, float startValue);
    void UnregistryProgressBarBubble(const ProgressBarBubble* bubble);
    void ClearAll();
    PROGRESS_TYPE_ENUM GetTypeByClassID(int32_t classId) const;           // MAP_LITE when it is not listed
    int32_t GetImageIndexByImageName(const std::string& imageName) const; // 0 when it is not listed
    void SetVisibility(bool visible) { m_isVisible = visible; }

    void UpdateProgressBarBubbles(const Camera& camera, float deltaTime);
    void Draw(Camera& camera); // in its coming picture

    struct ProgressRectangleStruct { // pixels, from the top left
        float x, y, width, height;
        std::array<Vector2, 4> uv; // left bottom, left top, right top, right bottom
        Color32 color;
    };
    std::span<const ProgressRectangleStruct> Rectangles() const { return m_RectangleList; } // of the last update

protected:
    void OnMgrCreated() override;

private:
    struct Place;
    void ChooseSprites(Vector2 pixels);
    bool StepVisibility(ProgressBarBubble& bubble, float deltaTime, uint8_t& alpha) const;
    void AddBubble(ProgressBarBubble& bubble, const Camera& camera, float deltaTime);
    void ShrinkInSmallWindows(size_t firstSprite, Vector2 anchor);
    void AddBar(ProgressBarBubble& bubble, const Place& place, float deltaTime);
    void AddLevel(const ProgressBarBubble& bubble, const Place& place);
    void AddIcon(const ProgressBarBubble& bubble, const Place& place);
    float AddSprite(const Handle<Sprite>& sprite, float x, float y, DRAW_METOD_ENUM method, float fill, Color32 color);
    void UpdateMesh();

    Handle<ProgressBblPropHolder> _propHolder;
    std::vector<Ref<ProgressBarBubble>> m_progressBarBubbleList;
    Vector2 m_pixelDimension;
    Handle<Mesh> m_mesh;
    std::vector<ProgressRectangleStruct> m_RectangleList;
    std::unordered_map<int32_t, std::array<Vector2, 4>> m_cashedUVRectangle; // by the sprite's id
    std::unordered_map<int32_t, PROGRESS_TYPE_ENUM> m_classToProgressMap;
    std::unordered_map<std::string, int32_t> m_imageNameToIndexMap;
    bool m_isVisible = true;
    std::vector<Vector3> _positions;
    std::vector<Vector2> _uvs;
    std::vector<Color32> _colors;
    std::vector<int32_t> _indices;
    size_t m_lastBuildRectangleCount = 0;
};

} // namespace orvanta

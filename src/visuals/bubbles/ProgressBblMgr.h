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
    // The picture is drawn whole, or squeezed to its fill.
    enum class DRAW_METOD_ENUM : int32_t { SIMPLE = 0, STRETCH = 1, SLICE = 2 };

    // Its owner writes what it should show.
    struct ProgressBarBubble : RefCounted {
        Handle<Transform> ObjectTransform;
        // Runs from 0 to 1.
        float CurrentValue = 0;
        // It drains down to the current value.
        float InertionValue = 0;
        // It is a request.
        bool NeedStartBlink = false;
        // Runs from 1 to 0.
        float BlinkValue = 0;
        // The bubble never hides by time.
        bool HoldStartHideTimer = false;
        // It is a request to show the bubble again.
        bool NeedResetStartHideTimer = false;
        // Runs from 1 to 0.
        float StartHideTimer = 0, FadeValue = 0;
        PROGRESS_TYPE_ENUM Type = PROGRESS_TYPE_ENUM::MAP_LITE;
        bool IsEnemy = false;
        // It colours the fill in place of the side's colour.
        std::optional<Color32> OwnColor;
        int32_t Lvl = 0;
        // The level may take the colour for that.
        bool Boosted = false;
        // The bubble stands so high over the object, in the world.
        float HeightOffset = 0;
        bool IconExist = false;
        int32_t IconIndex = 0;
        Color32 IconColor{255, 255, 255, 255};
    };

    // From so many pixels of the smaller side on, the large set is used.
    static constexpr float X1_EDGE_RESOLUTION = 900;

    Ref<ProgressBarBubble> CreateAndRegistryProgressBarBubble(Transform& transform, PROGRESS_TYPE_ENUM type,
                                                              bool isEnemy, float heightOffset, float startValue);
    void UnregistryProgressBarBubble(const ProgressBarBubble* bubble);
    void ClearAll();
    // Gives MAP_LITE when the class is not listed.
    PROGRESS_TYPE_ENUM GetTypeByClassID(int32_t classId) const;
    // Gives 0 when the image is not listed.
    int32_t GetImageIndexByImageName(const std::string& imageName) const;
    void SetVisibility(bool visible) { m_isVisible = visible; }

    void UpdateProgressBarBubbles(const Camera& camera, float deltaTime);
    // The bubbles appear in the camera's coming picture.
    void Draw(Camera& camera);

    // Counts pixels from the top left.
    struct ProgressRectangleStruct {
        float x, y, width, height;
        // The corners are left bottom, left top, right top and right bottom.
        std::array<Vector2, 4> uv;
        Color32 color;
    };
    // They come from the last update.
    std::span<const ProgressRectangleStruct> Rectangles() const { return m_RectangleList; }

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
    std::unordered_map<int32_t, std::array<Vector2, 4>> m_cashedUVRectangle;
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

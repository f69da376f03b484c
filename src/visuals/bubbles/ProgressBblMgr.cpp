/*
 * Turns the registered bubbles into one mesh. An update picks the sprite set for the camera's
 * size, steps the timers of each bubble, collects its sprites as pixel rectangles and rebuilds the
 * mesh from them; Draw then submits that mesh. Updating moves the animations on, so it belongs
 * once in a frame and before Draw. Owners share the bubble objects with the list and steer them by
 * writing their fields.
 */
#include "visuals/bubbles/ProgressBblMgr.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Transform.h"
#include "visuals/bubbles/ProgressBblPropHolder.h"

namespace orvanta {

static const Registered<ProgressBblParams> registeredParams;
static const Registered<ProgressBblPropHolder> registeredHolder;
static const Registered<ProgressBblClassToTypeHolder> registeredTypes;

ProgressBblParams::~ProgressBblParams() = default;
ProgressBblPropHolder::~ProgressBblPropHolder() = default;
ProgressBblClassToTypeHolder::~ProgressBblClassToTypeHolder() = default;

namespace {

// Cuts towards zero: 1.9 becomes 1 and -1.9 becomes -1.
float Whole(float pixels) {
    return std::trunc(pixels);
}

float Rounded(float pixels) {
    return float(Maths::RoundToInt(pixels));
}

// Cuts rather than rounds: 0.5 gives 127.
uint8_t ToAlpha(float share) {
    return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255);
}

Color32 WithAlpha(Color32 color, uint8_t alpha) {
    color.a = alpha;
    return color;
}

float WidthOf(const Handle<Sprite>& sprite) {
    return sprite ? Whole(sprite->Settings().Pixels.width) : 0;
}

} // namespace

// It refers to the settings instead of copying them, so it must not outlive the AddBubble call
// that makes it. The alpha of the colour already holds the fading.
struct ProgressBblMgr::Place { // of one bubble on the screen
    float x, y;
    const ProgressBblParams& params;
    const ProgressBubbleColorScheme& scheme;
    Color32 color;
};

void ProgressBblMgr::OnMgrCreated() {
    m_mesh = Mesh::Make("Progress bubbles");
    m_mesh->MarkDynamic();
    const auto* types = Resources::Load<ProgressBblClassToTypeHolder>("Other/ProgressBblClassToTypeHolder");
    // Without the tables both lookups give their defaults.
    if (!types) return;
    // If an id is listed twice, the last row wins.
    for (const auto& row : types->DescArray) m_classToProgressMap[row.ClassID] = row.Type;
    for (const auto& row : types->ImageToIndexDescArray) m_imageNameToIndexMap[row.ImageName] = row.ImageIndex;
}

Ref<ProgressBblMgr::ProgressBarBubble>
ProgressBblMgr::CreateAndRegistryProgressBarBubble(Transform& transform, PROGRESS_TYPE_ENUM type, bool isEnemy,
                                                   float heightOffset, float startValue) {
    Ref<ProgressBarBubble> bubble = New<ProgressBarBubble>();
    bubble->ObjectTransform = &transform;
    bubble->Type = type;
    bubble->IsEnemy = isEnemy;
    bubble->HeightOffset = heightOffset;
    // Both start equal, so a new bar has no trail. Its timers start at 0, so it stays unseen until
    // NeedResetStartHideTimer is set.
    bubble->CurrentValue = bubble->InertionValue = startValue;
    m_progressBarBubbleList.push_back(bubble);
    return bubble;
}

void ProgressBblMgr::UnregistryProgressBarBubble(const ProgressBarBubble* bubble) {
    // The pointer is only compared, so null or an unknown bubble changes nothing.
    std::erase_if(m_progressBarBubbleList, [&](const auto& one) { return one.get() == bubble; });
}

void ProgressBblMgr::ClearAll() {
    m_progressBarBubbleList.clear();
    m_RectangleList.clear();
    // With no rectangles left this empties the mesh too. The sprite caches and the tables stay.
    UpdateMesh();
}

ProgressBblMgr::PROGRESS_TYPE_ENUM ProgressBblMgr::GetTypeByClassID(int32_t classId) const {
    const auto found = m_classToProgressMap.find(classId);
    return found == m_classToProgressMap.end() ? PROGRESS_TYPE_ENUM::MAP_LITE : found->second;
}

int32_t ProgressBblMgr::GetImageIndexByImageName(const std::string& imageName) const {
    const auto found = m_imageNameToIndexMap.find(imageName);
    return found == m_imageNameToIndexMap.end() ? 0 : found->second;
}

void ProgressBblMgr::ChooseSprites(Vector2 pixels) {
    // The set is loaded only when the size changes.
    if (Maths::Nearly(pixels.x, m_pixelDimension.x) && Maths::Nearly(pixels.y, m_pixelDimension.y)) return;
    m_pixelDimension = pixels;
    // The smaller side decides: 1200 x 800 takes the 720 set, 1920 x 1080 the other.
    const bool isSmall = std::min(pixels.x, pixels.y) < X1_EDGE_RESOLUTION;
    _propHolder = Resources::Load<ProgressBblPropHolder>(isSmall ? "Other/ProgressBblPropHolder_720"
                                                                 : "Other/ProgressBblPropHolder_1080");
}

void ProgressBblMgr::UpdateProgressBarBubbles(const Camera& camera, float deltaTime) {
    ChooseSprites({float(camera.PixelWidth()), float(camera.PixelHeight())});
    // The old rectangles stay in this case, but Draw checks the holder as well and shows none of
    // them.
    if (!_propHolder) return;
    m_RectangleList.clear();
    for (const Ref<ProgressBarBubble>& bubble : m_progressBarBubbleList) AddBubble(*bubble, camera, deltaTime);
    UpdateMesh();
}

// False: there is nothing left to see of it.
bool ProgressBblMgr::StepVisibility(ProgressBarBubble& bubble, float deltaTime, uint8_t& alpha) const {
    // The timer runs from 1 to 0 whatever the wait: with a wait of 2 seconds, a frame of 0.5 takes
    // 0.25 off. The frame that resets it takes nothing.
    if (bubble.NeedResetStartHideTimer) {
        bubble.NeedResetStartHideTimer = false;
        bubble.StartHideTimer = 1;
    } else if (bubble.StartHideTimer > 0 && !bubble.HoldStartHideTimer) {
        bubble.StartHideTimer -= deltaTime / _propHolder->WaitBeforeStartHide;
    }
    // At a value of 0 the fading starts at once, even if the timer is held. A bubble that is shown
    // again jumps to full strength.
    if (bubble.StartHideTimer > 0 && bubble.CurrentValue > 0) {
        bubble.FadeValue = 1;
    } else {
        if (bubble.FadeValue > 0) bubble.FadeValue -= deltaTime / _propHolder->FedeoutTimelenght;
        if (bubble.FadeValue <= 0) return false;
    }
    alpha = ToAlpha(bubble.FadeValue);
    return true;
}

void ProgressBblMgr::AddBubble(ProgressBarBubble& bubble, const Camera& camera, float deltaTime) {
    uint8_t alpha = 255;
    // Visibility is stepped first, so a bubble behind the camera still runs out of time. Its trail
    // and blink are stepped in AddBar and stand still meanwhile.
    if (!StepVisibility(bubble, deltaTime, alpha) || !bubble.ObjectTransform) return;
    // The type is the index of the row; a negative one becomes huge here and fails the range check
    // too.
    const size_t type = size_t(bubble.Type);
    if (type >= _propHolder->ProgressBubbles.size()) return;
    const Handle<ProgressBblParams>& params = _propHolder->ProgressBubbles[type].ProgressBubbleParams;
    if (!params) return;

    const Vector3 world = bubble.ObjectTransform->Position() + Vector3{0, bubble.HeightOffset, 0};
    const Vector3 screen = camera.WorldToScreen(world);
    if (screen.z <= 0) return;
    // Closer than 1 to the camera the bubble turns transparent: at 0.5 its alpha is at most 127.
    if (screen.z < 1) alpha = std::min(alpha, ToAlpha(screen.z));

    // Marks where this bubble's rectangles begin, so that shrinking leaves the earlier ones alone.
    const size_t firstSprite = m_RectangleList.size();
    const BubbleSettings& settings = params->BubbleSettings;
    const Color32 color =
        params->UseLifetimeOverrideColor ? params->LifetimeOverrideColor : Color32{255, 255, 255, 255};
    // The screen counts y from the bottom, the rectangles from the top. Whole numbers keep the
    // sprites on the pixel grid.
    const Place place{Rounded(screen.x) + Whole(settings.MainOffset.x),
                      Rounded(m_pixelDimension.y - screen.y) + Whole(settings.MainOffset.y), *params,
                      bubble.IsEnemy ? params->ColorSchemeEnemy : params->ColorSchemeAlly, WithAlpha(color, alpha)};
    // Later rectangles cover earlier ones, so the background goes in first and the icon last.
    AddSprite(place.scheme.Background, place.x + Whole(settings.BackgroundOffset.x),
              place.y + Whole(settings.BackgroundOffset.y), DRAW_METOD_ENUM::SIMPLE, 1, place.color);
    AddBar(bubble, place, deltaTime);
    if (settings.LvlCounterExist) AddLevel(bubble, place);
    if (bubble.IconExist) AddIcon(bubble, place);
    ShrinkInSmallWindows(firstSprite, {Rounded(screen.x), Rounded(m_pixelDimension.y - screen.y)});
}

// The sprites are made for the screens of devices. A window can be far smaller, and there they would hide what they
// tell about.
void ProgressBblMgr::ShrinkInSmallWindows(size_t firstSprite, Vector2 anchor) {
    constexpr float smallestScreen = 540;
    // A window 270 high gives 0.5: a sprite 20 left of the anchor moves to 10 left of it and is
    // half as large. The results may be fractions of pixels.
    const float share = std::min(m_pixelDimension.x, m_pixelDimension.y) / smallestScreen;
    if (share >= 1) return;
    for (size_t i = firstSprite; i < m_RectangleList.size(); ++i) {
        ProgressRectangleStruct& quad = m_RectangleList[i];
        quad.x = anchor.x + (quad.x - anchor.x) * share;
        quad.y = anchor.y + (quad.y - anchor.y) * share;
        quad.width *= share;
        quad.height *= share;
    }
}

// Adds the fill, then the trail from the fill's end to the old value, then the blink over the
// fill. At 0.25 with the trail at 0.75, sprites 40 wide give a fill of 10 and a trail of 20
// beginning 10 further right.
void ProgressBblMgr::AddBar(ProgressBarBubble& bubble, const Place& place, float deltaTime) {
    const Vector2& offset = place.params.BubbleSettings.ProgressOffset;
    const float x = place.x + Whole(offset.x), y = place.y + Whole(offset.y);
    const auto stretch = DRAW_METOD_ENUM::STRETCH;
    float width = 0;
    if (bubble.CurrentValue > 0)
        width =
            AddSprite(bubble.OwnColor ? place.scheme.Blink : place.scheme.Progress, x, y, stretch, bubble.CurrentValue,
                      bubble.OwnColor ? WithAlpha(*bubble.OwnColor, place.color.a) : place.color);

    // The trail never falls below the value, so a rise lifts it at once and only a loss leaves a
    // trail.
    bubble.InertionValue =
        std::max(bubble.CurrentValue, bubble.InertionValue - deltaTime / _propHolder->InertionTimelenght);
    if (bubble.InertionValue > bubble.CurrentValue)
        AddSprite(place.scheme.Inertion, x + width, y, stretch, bubble.InertionValue - bubble.CurrentValue,
                  place.color);

    // The request is used up here, and a new one during a blink starts it over.
    if (std::exchange(bubble.NeedStartBlink, false)) bubble.BlinkValue = 1;
    const float blinkStep = deltaTime / _propHolder->BlinkTimelenght;
    // The first step is taken in the frame of the request, so a frame as long as the whole blink
    // shows none of it.
    if (bubble.BlinkValue > blinkStep) {
        bubble.BlinkValue -= blinkStep;
        AddSprite(place.scheme.Blink, x, y, stretch, bubble.CurrentValue,
                  WithAlpha(place.color, ToAlpha(bubble.BlinkValue)));
    } else {
        bubble.BlinkValue = 0;
    }
}

void ProgressBblMgr::AddLevel(const ProgressBarBubble& bubble, const Place& place) {
    const BubbleSettings& settings = place.params.BubbleSettings;
    const auto simple = DRAW_METOD_ENUM::SIMPLE;
    AddSprite(place.scheme.LvlPlate, place.x + Whole(settings.LvlCounterPlateOffset.x),
              place.y + Whole(settings.LvlCounterPlateOffset.y), simple, 1, place.color);

    const auto& digits = _propHolder->LvlDigitalDescList;
    // The digits are looked up by their value, so all ten must be there; otherwise only the plate
    // is drawn.
    if (digits.size() < 10) return;
    Color32 color = bubble.IsEnemy ? _propHolder->LvlColorEnemy : _propHolder->LvlColorAlly;
    if (!bubble.IsEnemy && bubble.Boosted && place.params.UseBoostedLevelOverrideColor)
        color = place.params.BoostedLevelOverrideColor;
    color = WithAlpha(color, place.color.a);

    // A negative level shows as 0. This also keeps a minus sign out of the digit lookup.
    const std::string level = std::to_string(std::max(bubble.Lvl, 0));
    const auto digitAt = [&](size_t i) -> const auto& { return digits[size_t(level[i] - '0')]; };
    // The last sprite counts with its width, not its advance: for 12, with advance 10 and width 9,
    // the group is 10 + 9 = 19.
    float group = level.size() == 1 ? WidthOf(digitAt(0).DigitSprite) : float(digitAt(0).Advance);
    for (size_t i = 1; i < level.size(); ++i) group += WidthOf(digitAt(i).DigitSprite);

    float x =
        place.x + Whole(settings.LvlNumberGroupOffset.x) - Rounded(group / 2) - float(_propHolder->LvlFirstOffset);
    const float y = place.y + Whole(settings.LvlNumberGroupOffset.y);
    for (size_t i = 0; i < level.size(); ++i) {
        AddSprite(digitAt(i).DigitSprite, x, y, simple, 1, color);
        x += float(digitAt(i).Advance);
    }
}

void ProgressBblMgr::AddIcon(const ProgressBarBubble& bubble, const Place& place) {
    const auto& icons = _propHolder->BageIconsList;
    // An index out of range or an empty slot draws no icon.
    if (bubble.IconIndex < 0 || bubble.IconIndex >= int32_t(icons.size()) || !icons[bubble.IconIndex]) return;
    const Handle<Sprite>& icon = icons[bubble.IconIndex];
    const Rect& size = icon->Settings().Pixels;
    const Vector2& centre = place.params.BubbleSettings.BageGroupCenterOffcet;
    // The offset names the centre, so half the size is taken off to get the top left corner.
    AddSprite(icon, place.x + Whole(centre.x) - Rounded(size.width / 2),
              place.y + Whole(centre.y) - Rounded(size.height / 2), DRAW_METOD_ENUM::SIMPLE, 1,
              WithAlpha(bubble.IconColor, place.color.a));
}

float ProgressBblMgr::AddSprite(const Handle<Sprite>& sprite, float x, float y, DRAW_METOD_ENUM method, float fill,
                                Color32 color) {
    // The width of 0 lets a trail start where the missing fill would.
    if (!sprite) return 0;
    auto uv = m_cashedUVRectangle.find(sprite->InstanceId());
    if (uv == m_cashedUVRectangle.end()) {
        const auto [leftTop, rightTop, leftBottom, rightBottom] = sprite->CornerUv();
        // Stored in the order of the corners in UpdateMesh. The cached entry is kept from then on,
        // so later changes to a sprite's corners are not picked up.
        uv = m_cashedUVRectangle
                 .try_emplace(sprite->InstanceId(), std::array{leftBottom, leftTop, rightTop, rightBottom})
                 .first;
    }
    const Rect& size = sprite->Settings().Pixels;
    // The uv stay those of the whole sprite, so a partial fill squeezes the picture instead of
    // cutting it. SIMPLE ignores the fill.
    const float width = method == DRAW_METOD_ENUM::SIMPLE ? size.width : Rounded(size.width * fill);
    m_RectangleList.push_back({x, y, width, size.height, uv->second, color});
    return width;
}

void ProgressBblMgr::UpdateMesh() {
    if (!m_mesh) return;
    m_mesh->Clear();
    const size_t count = m_RectangleList.size();
    // The indices depend only on the count, so they are rebuilt only when it changes; positions,
    // uv and colours are written every time.
    if (count != m_lastBuildRectangleCount) {
        m_lastBuildRectangleCount = count;
        _positions.resize(count * 4);
        _uvs.resize(count * 4);
        _colors.resize(count * 4);
        _indices.clear();
        // Two triangles for four corners: 0 1 2 and 2 3 0, then 4 5 6 and 6 7 4.
        for (int32_t first = 0; first < int32_t(count * 4); first += 4)
            _indices.insert(_indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
    }
    // Leaves before the division too, as the pixel size may still be 0 if ClearAll comes before
    // the first update.
    if (count == 0) return;
    // Maps pixels to -1..1 with y upwards: at 1200 x 800 the point 600, 400 becomes 0, 0 and the
    // top left corner -1, 1.
    const float perX = 2 / m_pixelDimension.x, perY = 2 / m_pixelDimension.y;
    for (size_t k = 0; k < count; ++k) {
        const ProgressRectangleStruct& quad = m_RectangleList[k];
        const float left = quad.x * perX - 1, top = 1 - quad.y * perY;
        const float right = left + quad.width * perX, bottom = top - quad.height * perY;
        const std::array<Vector3, 4> corners{{{left, bottom, 0}, {left, top, 0}, {right, top, 0}, {right, bottom, 0}}};
        std::ranges::copy(corners, _positions.begin() + k * 4);
        std::ranges::copy(quad.uv, _uvs.begin() + k * 4);
        std::fill_n(_colors.begin() + k * 4, 4, quad.color);
    }
    m_mesh->SetPositions(_positions);
    m_mesh->SetUv(0, _uvs);
    m_mesh->SetColors(_colors);
    m_mesh->SetTriangles(_indices);
}

void ProgressBblMgr::Draw(Camera& camera) {
    // Hiding stops only the drawing; updates go on, and the timers with them.
    if (!m_isVisible || !_propHolder || m_RectangleList.empty()) return;
    camera.DrawMesh(m_mesh, {}, _propHolder->BubbleMaterial, camera.GetSceneObject().Layer());
}

} // namespace orvanta

/*
 * Names the interface classes ahead of their definitions, so that headers can refer to them
 * without including one another. Two small enumerations are defined in full, since their values
 * are needed wherever they are used.
 */
#pragma once

namespace orvanta {

class AspectFitter;
class Button;
class Canvas;
class CanvasGroup;
class CanvasScaler;
class CanvasTree;
class ContentFitter;
class Dropdown;
class EventSystem;
class FontAsset;
class FontFace;
class GradientPreset;
class Graphic;
class GridLayoutGroup;
class ILayoutPlacer;
class ILayoutSize;
class Image;
class InputField;
class LayoutElement;
class LayoutGroup;
class LineLayoutGroup;
class Mask;
class MaskableGraphic;
class MeshBuilder;
class MeshEffect;
class PointerData;
class RawImage;
class RectMask;
class RectTransform;
class ScrollRect;
class Selectable;
class Slider;
class Text;
class TextEffect;
class TextSettings;
class TextShape;
class Toggle;
class ToggleGroup;
class TouchKeyboard;
class UiBehaviour;
struct TextLines;
struct TextMeasures;
struct UiVertex;

enum class Axis : int32_t { Horizontal = 0, Vertical = 1 };
// Numbered like Axis: Left shares 0 with Horizontal, Top shares 1 with Vertical.
enum class Edge : int32_t { Left = 0, Top = 1 };
BOOST_DESCRIBE_ENUM(Axis, Horizontal, Vertical)

} // namespace orvanta

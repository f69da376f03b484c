/*
 * Loads button and font styles by folder and name through one cached lookup, and gives out either
 * the shared object or a copy of it. The copying getters build on the shared ones, so both kinds
 * of call fill the same cache.
 */
#include "ui/controls/StyleHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Resources.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

template <class Style>
static Handle<Style> FindStyle(std::string_view kind, std::string_view folder, std::string_view name) {
    // Each style type gets its own map, so a button and a font style may have the same name.
    static std::map<std::string, Handle<Style>, std::less<>> cache;
    // An entry whose object was lost is loaded again and overwritten below.
    if (const auto known = cache.find(name); known != cache.end() && !known->second.IsLost()) return known->second;
    const Handle<Style> style = Resources::Load<Style>(Format("{0}/{1}", folder, name));
    if (!style) zoLog::Warn("StyleHelper", Format("{0} {1} by path {2} not found", kind, name, folder));
    return cache[std::string(name)] = style;
}

Handle<ZOBtnStyle> StyleHelper::GetButtonStyleResource(std::string_view name) {
    return FindStyle<ZOBtnStyle>("ZOBtnStyle", ButtonStylePath, name);
}

Handle<ZoFontStyle> StyleHelper::GeFontStyleResource(std::string_view name) {
    return FindStyle<ZoFontStyle>("ZOFontStyle", FontStylePath, name);
}

Handle<ZOBtnStyle> StyleHelper::GetButtonStyle(std::string_view name) {
    const Handle<ZOBtnStyle> style = GetButtonStyleResource(name);
    // Changes to the copy do not reach other users of the style.
    return style ? &CopyOf(*style) : nullptr;
}

Handle<ZoFontStyle> StyleHelper::GetFontStyle(std::string_view name) {
    const Handle<ZoFontStyle> style = GeFontStyleResource(name);
    return style ? &CopyOf(*style) : nullptr;
}

} // namespace orvanta

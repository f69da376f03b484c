/*
 * Describes a popup as data: its texts, layout, buttons and extra blocks such as a promo or a
 * warning. PopupParameters owns the other objects through references, and its methods turn the
 * stored keys into texts when asked, so the fields keep the untranslated form. The
 * BOOST_DESCRIBE_CLASS lists name the fields open to reflection, and a new data field has to be
 * added there too.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Describe.h"
#include "engine/ui/layout/Layout.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

// A declaration is enough for the list of references below; it keeps the header of the full type
// out of here.
class Errors;

enum class ContentType : int32_t { Text, TextAndResourceIcon, Cost };
BOOST_DESCRIBE_ENUM(ContentType, Text, TextAndResourceIcon, Cost)

class PopupButton : public RefCounted {
public:
    // Empty braces give the enumerator with value zero, here Text.
    ContentType content_type{};
    std::string text;
    // The order counts: the first entry fills {0}, the second {1}.
    std::vector<std::string> text_params;
    std::string action;
    bool restart_can_be_ignored = false;
    std::string url;
    bool disable_blurscreen = false;
    std::string meta_type;
    std::string color;
    ResourceType icon_resource_type{};
    // Named explicitly, so a button has no crystal type unless one is set.
    CrystalType icon_crystal_type = CrystalType::none;
    int32_t cost_value = 0;

    // Not in the described list below, so code that goes by that list does not see it.
    Callback<void()> clickCallback; // of a popup that the client makes

    std::string GetButtonText() const;

    BOOST_DESCRIBE_CLASS(PopupButton, (),
                         (content_type, text, text_params, action, restart_can_be_ignored, url, disable_blurscreen,
                          meta_type, color, icon_resource_type, icon_crystal_type, cost_value),
                         (), ())
};

class PopUpPromoParameters : public RefCounted {
public:
    std::string text, value;
    int32_t product_type = 0;

    BOOST_DESCRIBE_CLASS(PopUpPromoParameters, (), (text, value, product_type), (), ())
};

class PopupWarningParam : public RefCounted {
public:
    int32_t total_time = 0;
    int32_t current_time = 0;
    std::string action, url;
    bool timer_up = false;

    BOOST_DESCRIBE_CLASS(PopupWarningParam, (), (total_time, current_time, action, url, timer_up), (), ())
};

class OldNewValues : public RefCounted {
public:
    int32_t Old = 0, New = 0;

    // Maps the member names to the lower-case keys of the data; a renamed member must be renamed
    // here as well.
    static constexpr DataName DataNames[] = {{"Old", "old"}, {"New", "new"}};
    BOOST_DESCRIBE_CLASS(OldNewValues, (), (Old, New), (), ())
};

// A popup that the server wants shown, or one of the client's own. Texts are keys with parameters; the type selects the
// form.
class PopupParameters : public RefCounted {
public:
    std::string popup_type;
    std::string title;
    std::string description;
    bool localized = false;
    bool error = false;
    bool app_open_url = false;
    std::string name;
    std::string time;
    Ref<PopUpPromoParameters> promo;
    Ref<OldNewValues> fame;
    std::string new_season_title;
    std::vector<std::string> description_params;
    std::vector<std::string> title_params;
    // This and the other optional fields keep "not given" apart from a real value: an unset width
    // is not a width of 0.
    std::optional<TextAnchor> description_alignment;
    std::optional<int32_t> description_label_width;
    std::optional<int32_t> description_label_height;
    bool adjust_description_label_size = false;
    // References start as null, so a popup without this block has none to read.
    Ref<PopupWarningParam> warning_param;
    std::string pic_url;
    std::optional<int32_t> pic_x;
    std::optional<int32_t> pic_y;
    std::optional<int32_t> pic_width;
    std::optional<int32_t> pic_height;
    bool no_close = false;
    bool show_preloader = false;
    std::optional<int32_t> window_width;
    std::optional<int32_t> window_height;
    // The first one supplies GetFirstButtonText. WaitTillPreloaderFinished looks into every button
    // until one matches, so the list must hold no null.
    std::vector<Ref<PopupButton>> buttons;
    int32_t auto_handler_in = 0;
    // Makes WaitTillPreloaderFinished true by itself; otherwise the actions of the buttons decide.
    bool wait_preloader_closed = false;
    std::vector<Ref<Errors>> errors;

    PopupParameters();
    ~PopupParameters() override;
    // Texts come from outside: one that does not fit its parameters is shown as it is.
    static std::string GetLocalizedTextWithParametersSupport(std::string_view localizationKey,
                                                             const std::vector<std::string>& parameters);
    std::string GetTitle() const;
    std::string GetDescription() const;
    // Takes no parameters, unlike the title and the description, so placeholders in its text
    // remain visible.
    std::string GetNewSeasonTitle() const;
    std::string GetFirstButtonText(std::string_view defaultValue) const;
    bool WaitTillPreloaderFinished() const;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(PopupParameters, (),
                         (popup_type, title, description, localized, error, app_open_url, name, time, promo, fame,
                          new_season_title, description_params, title_params, description_alignment,
                          description_label_width, description_label_height, adjust_description_label_size,
                          warning_param, pic_url, pic_x, pic_y, pic_width, pic_height, no_close, show_preloader,
                          window_width, window_height, buttons, auto_handler_in, wait_preloader_closed, errors),
                         (), ())
};

} // namespace orvanta

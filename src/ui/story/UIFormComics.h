#pragma once

#include "engine/scene/DataAsset.h"
#include "model/world/Label.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class UIResourceSprite;
class ZO_Btn;
class ZoText;
enum class AvatarType : int32_t;

struct ComicPage {
    std::string Image; // path of the picture
    Label Text;
    AvatarType TtsAvatarType{}; // who reads it aloud, or none
    bool ContinueButtonIsVisible = false;
    BOOST_DESCRIBE_CLASS(ComicPage, (), (Image, Text, TtsAvatarType, ContinueButtonIsVisible), (), ())
};

class ComicData : public DataAsset { // a story in pictures
public:
    ~ComicData() override;
    std::vector<ComicPage> Pages;
    bool NavigationEnabled = false; // The reader may turn back, and leave at any page.
    bool IsPreloaderComic = false;  // It covers the first loading: its last page stays until the game is there.
    BOOST_DESCRIBE_CLASS(ComicData, (DataAsset), (Pages, NavigationEnabled, IsPreloaderComic), (), ())
};

class UIFormComics : public UIForm {
public:
    static constexpr float FadeSeconds = 0.5f;
    struct Page {
        std::string Image, Text;
        bool HasNext = false, HasPrevious = false, HasContinue = false, HasClose = false;
        std::optional<std::string> LoadingStatus;
    };

    ~UIFormComics() override;
    void SetPage(const Page& page);
    bool IsInteractive() const { return _isInteractive; }

    UIAction<> NextClick, PreviousClick, CloseClick;
    void OnNext() { InvokeUIAction(NextClick); }
    void OnPrevious() { InvokeUIAction(PreviousClick); }
    void OnClose() { InvokeUIAction(CloseClick); }

private:
    Handle<UIResourceSprite> _back, _front; // the page before, and the one that fades in over it
    Handle<CanvasGroup> _fade;
    Handle<ZoText> _caption, _continueText, _status;
    Handle<ZO_Btn> _next, _previous, _close, _continue;
    Handle<SceneObject> _loading;
    std::string _shown; // the picture
    bool _isInteractive = false;

    BOOST_DESCRIBE_CLASS(UIFormComics, (UIForm), (OnNext, OnPrevious, OnClose), (),
                         (_back, _front, _fade, _caption, _continueText, _status, _next, _previous, _close, _continue,
                          _loading))
};

} // namespace orvanta

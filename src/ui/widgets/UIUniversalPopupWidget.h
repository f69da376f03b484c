#pragma once

#include "engine/base/ClassInfo.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Animator;

class UIUniversalPopupContent : public UIBase { // what a bubble shows; its template bears the name of its class
public:
    ~UIUniversalPopupContent() override;
    virtual void PopupOpened() {}
    BOOST_DESCRIBE_CLASS(UIUniversalPopupContent, (UIBase), (), (), ())
};

// A bubble that opens beside something and points at it. It makes a content when one of that class is first asked for,
// and keeps it: get the content, fill it, then show the bubble.
class UIUniversalPopupWidget : public UIBase {
public:
    enum class ArrowPosition : int32_t { left = 0, top = 1, right = 2, bottom = 3, none = 4 };
    BOOST_DESCRIBE_NESTED_ENUM(ArrowPosition, left, top, right, bottom, none)
    using Told = Callback<void(UIUniversalPopupWidget*)>;
    static inline Event<> OnPopupOpened, OnPopupClosed; // of any bubble

    ~UIUniversalPopupWidget() override;
    void OnDisable() override;

    // Pivot: where along its edge the arrow sits, 0 to 1.
    void Show(ArrowPosition arrowPosition, const RectTransform& startPosition, float pivot,
              Told popupHiddenCallback = {}, Told popupOpenedCallback = {});
    void ShowByScreenPosition(ArrowPosition arrowPosition, const Vector3& screenPosition, float pivot,
                              Told popupHiddenCallback = {}, Told popupOpenedCallback = {});
    void Show(ArrowPosition arrowPosition, Vector2 winPosition, float pivot);
    void Hide(Told popupHiddenCallback = {}); // none keeps the one that was given before
    void HidePopup() { Hide(); }
    void OnClickOutwards() { Hide(); }
    virtual void PopupOpened(); // from the clips
    virtual void PopupClosed();

    Task<Handle<UIUniversalPopupContent>> GetInvariantContentObjectByType(const ClassInfo* type,
                                                                          CancellationToken cancellation); // or none
    template <class T> Task<Handle<T>> GetInvariantContentObject(CancellationToken cancellation) {
        const Handle<UIUniversalPopupContent> found =
            co_await GetInvariantContentObjectByType(&ClassInfo::Of<T>(), cancellation);
        co_return Handle<T>(dynamic_cast<T*>(found.Get()));
    }
    template <class T> T* GetContent() const { return dynamic_cast<T*>(Find(ClassInfo::Of<T>())); }
    void SetContent(UIUniversalPopupContent& item, bool disablePreviosContent, bool setParent);
    template <class T> T* RemoveContent(bool destroy, Transform* newParent) {
        T* item = GetContent<T>();
        if (item) Remove(*item, destroy, newParent);
        return item;
    }

protected:
    Handle<RectTransform> root; // the panel, which holds the contents
    Handle<Animator> animator;
    bool _isHidden = false; // Its closing has ended, while the object may still be switched on.

private:
    UIUniversalPopupContent* Find(const ClassInfo& type) const;
    void Remove(UIUniversalPopupContent& item, bool destroy, Transform* newParent);

    Handle<RectTransform> leftArrow, rightArrow, topArrow, bottomArrow;
    Handle<UIUniversalPopupContent> content;
    std::vector<Handle<UIUniversalPopupContent>> _contents; // one of each class
    Told _popupOpenedCallback, _popupHiddenCallback;
    BOOST_DESCRIBE_CLASS(UIUniversalPopupWidget, (UIBase), (HidePopup, OnClickOutwards, PopupOpened, PopupClosed),
                         (root, animator), (leftArrow, rightArrow, topArrow, bottomArrow))
};

} // namespace orvanta

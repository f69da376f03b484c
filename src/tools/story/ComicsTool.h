/*
 * Declares the comics viewer, which keeps its comic, the list of its pages and a position in that
 * list, and passes what is current to a view model. Progress of the loading comes from outside by
 * reference, so its owner must outlive the tool.
 */
#pragma once

#include "core/collections/TwoWayEnumerator.h"
#include "tools/chain/ToolBase.h"
#include "ui/story/ComicsViewModel.h"

namespace orvanta {

class LoadingProgressState;
class UIFormFirstScreen;

// The viewer of comics. One that covers the first loading shows on its last page how far that is.
class ComicsTool : public ToolBase {
public:
    static Ref<ComicsTool> Create(const LockablePagesComic& comic, int32_t pageIndex);
    ComicsTool(LockablePagesComic comic, int32_t pageIndex, LoadingProgressState& loading,
               Lazy<UIFormFirstScreen>& firstScreen);
    ~ComicsTool() override;

    void UpdatePage(); // in the language of now
    bool AnyInteractiveUIElementsIsActive() const;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void SetUp(UIFormComics& form);
    void Next();
    void Previous();
    void MoveTo(int32_t pageIndex);
    void Close() { Destroy(false); }
    void ShowPage();
    int32_t PageIndex() const;
    void OnStatus(const std::string& status);
    void Speak() const;

    const LockablePagesComic _comic;
    const Ref<ComicsViewModel> _viewModel;
    // Declared after _comic and before _enumerator, because members are initialised in this order
    // and each is built from the one before.
    std::vector<const ComicPage*> _pages;
    TwoWayEnumerator<const ComicPage*> _enumerator;
    int32_t _firstPage;
    LoadingProgressState& _loading;
    Lazy<UIFormFirstScreen>& _firstScreen;
    // The latest text is kept even while another page is open, ready for the last one.
    std::string _status;
    // Empty until SetUp has run.
    Handle<UIFormComics> _form;
};

} // namespace orvanta

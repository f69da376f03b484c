#pragma once

#include "debug/console/DebugItem.h"
#include "engine/base/Event.h"

namespace orvanta {

// The debug menu: a tree of sections with rows, the section that is shown, and what the tester looks for in it.
class DebugHelper {
public:
    struct DebugSection {
        std::string Id, Title;
        std::vector<Ref<DebugItem>> Data;
        DebugSection* Parent = nullptr;
        bool Root() const { return !Parent; }
    };
    static constexpr int32_t MinSymbolsForSearch = 3;

    Event<> OnOpenSectionEvent, OnEmptySearchEvent;

    void Reset();
    void CreateRootSection(std::string_view title);
    DebugSection* GetSection(std::string_view id);
    DebugSection& CreateSection(std::string_view id, DebugSection* parent, std::string_view title);
    void AddSection(std::string_view id, std::string_view parentId, std::string_view title = {}); // with its row
    static void Add(Ref<DebugItem> item, DebugSection& section);
    void AddElement(Ref<DebugItem> item, std::string_view sectionId);
    static std::string GetPath(const DebugSection& section);

    const std::string& Search() const { return _search; }
    void SetSearch(std::string_view text); // too short a text looks for nothing
    void SetEmptySearch();
    bool IsSearch() const { return !_search.empty(); }
    std::optional<ScrollItems> GetItems(); // the rows to show
    std::vector<Ref<DebugItem>> FindDebugItems(const std::vector<Ref<DebugItem>>& items, std::string_view search,
                                               bool includeCategories);
    static bool FindDebugName(std::string_view name, const std::vector<std::string>& words);

    bool ActiveSectionIsRoot() const { return _activeSection && _activeSection->Root(); }
    DebugSection* GetDataOrRoot(std::string_view id);
    void OpenSection(const Ref<DebugItem>& item, const Value& id);
    void ReturnRoot();
    void ReturnBack();
    std::string GetSectionHeader() const { return _activeSection ? _activeSection->Title : std::string(); }

private:
    std::unordered_map<std::string, DebugSection*> _sections;
    std::deque<DebugSection> _everMade; // replaced ones too: they may still have sections below them
    DebugSection* _activeSection = nullptr;
    std::string _root, _search;
};

} // namespace orvanta

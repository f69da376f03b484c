/*
 * Keeps the debug menu as a tree of sections and answers which rows to show. Sections are found by
 * id through a map, while a deque owns them, so the plain pointers between them stay valid until
 * Reset. CreateRootSection has to come first, as AddSection and AddElement refuse an unknown
 * parent. Opening or leaving a section moves the active pointer and raises an event; GetItems then
 * reads the active section and the search text.
 */
#include "debug/console/DebugHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

void DebugHelper::Reset() {
    // This pointer and the map lead into _everMade, so they are cleared along with it. Section
    // pointers that callers have kept are invalid afterwards.
    _activeSection = nullptr;
    _root.clear();
    _search.clear();
    _sections.clear();
    _everMade.clear();
}

void DebugHelper::CreateRootSection(std::string_view title) {
    if (GetSection(title)) return zoLog::Warn("DebugHelper", "Root section is exist");
    _root = title;
    _activeSection = &CreateSection(title, nullptr, {});
}

DebugHelper::DebugSection* DebugHelper::GetSection(std::string_view id) {
    const auto found = _sections.find(std::string(id));
    return found == _sections.end() ? nullptr : found->second;
}

DebugHelper::DebugSection& DebugHelper::CreateSection(std::string_view id, DebugSection* parent,
                                                      std::string_view title) {
    // Growing a deque at its end doesn't move its elements, so earlier section pointers hold.
    DebugSection& section = _everMade.emplace_back(std::string(id), std::string(title.empty() ? id : title),
                                                   std::vector<Ref<DebugItem>>(), parent);
    // A repeated id now leads to the new section; the old one remains in the deque for the
    // sections that name it as parent.
    _sections[section.Id] = &section;
    return section;
}

void DebugHelper::AddSection(std::string_view id, std::string_view parentId, std::string_view title) {
    // The parent is looked up before the new section exists. With the same id for both, the row
    // therefore goes into the old section and not into the new one.
    DebugSection* parent = GetSection(parentId);
    if (!parent)
        return zoLog::Warn("DebugHelper", "Parent section \"" + std::string(parentId) + "\" not found. Section \"" +
                                              std::string(id) + "\" will not added");
    const DebugSection& section = CreateSection(id, parent, title);
    Add(New<DebugItem>("#G[" + section.Title + "]##", DebugItem::ClickHandler(this, &DebugHelper::OpenSection),
                       section.Id, DebugItemType::category),
        *parent);
}

void DebugHelper::Add(Ref<DebugItem> item, DebugSection& section) {
    section.Data.push_back(std::move(item));
}

void DebugHelper::AddElement(Ref<DebugItem> item, std::string_view sectionId) {
    DebugSection* section = GetSection(sectionId);
    if (!section)
        return zoLog::Warn("DebugHelper",
                           "Section \"" + std::string(sectionId) + "\" not found. Element will not added");
    item->Path = GetPath(*section);
    Add(std::move(item), *section);
}

std::string DebugHelper::GetPath(const DebugSection& section) {
    // The root adds nothing, so a section PATHFINDER below BATTLE gives "/BATTLE/PATHFINDER".
    return section.Root() ? std::string() : GetPath(*section.Parent) + "/" + section.Title;
}

void DebugHelper::SetSearch(std::string_view text) {
    _search = Strings::Length(text) < MinSymbolsForSearch ? std::string_view() : text;
}

void DebugHelper::SetEmptySearch() {
    _search.clear();
    OnEmptySearchEvent();
}

std::optional<ScrollItems> DebugHelper::GetItems() {
    if (!_activeSection) {
        zoLog::Error("DebugHelper", "RefreshForm -> _activeSection is null: true");
        return std::nullopt;
    }
    const auto found = FindDebugItems(_activeSection->Data, _search, /*includeCategories=*/true);
    return ScrollItems(found.begin(), found.end());
}

std::vector<Ref<DebugItem>> DebugHelper::FindDebugItems(const std::vector<Ref<DebugItem>>& items,
                                                        std::string_view search, bool includeCategories) {
    // Without a search the section's own rows are returned as they are, with nothing from deeper
    // sections.
    if (search.empty()) return items;
    const std::vector<std::string> words = Strings::Split(Strings::Trim(Strings::Lower(search)), ' ');
    std::vector<Ref<DebugItem>> found;
    for (const Ref<DebugItem>& item : items) {
        const bool isCategory = item->ItemType == DebugItemType::category;
        if ((includeCategories || !isCategory) && FindDebugName(item->Name(), words)) found.push_back(item);
        // A category is searched even if its own name doesn't match. Its row holds only an id, so
        // a replaced section leads to its successor.
        const DebugSection* section = isCategory ? GetSection(item->Arg.ToText()) : nullptr;
        if (section)
            std::ranges::copy(FindDebugItems(section->Data, search, includeCategories), std::back_inserter(found));
    }
    return found;
}

bool DebugHelper::FindDebugName(std::string_view name, const std::vector<std::string>& words) {
    const std::string lower = Strings::Lower(name);
    // Words may match in any order and inside longer words; an empty word matches every name.
    return std::ranges::all_of(words, [&](const std::string& word) { return lower.find(word) != std::string::npos; });
}

DebugHelper::DebugSection* DebugHelper::GetDataOrRoot(std::string_view id) {
    DebugSection* section = GetSection(id);
    return section ? section : GetSection(_root);
}

void DebugHelper::OpenSection(const Ref<DebugItem>&, const Value& id) {
    // The search goes first, so listeners of the open event get all the rows of the new section.
    SetEmptySearch();
    _activeSection = GetDataOrRoot(id.ToText());
    OnOpenSectionEvent();
}

void DebugHelper::ReturnRoot() {
    _activeSection = GetSection(_root);
    OnOpenSectionEvent();
}

void DebugHelper::ReturnBack() {
    // At the root nothing changes and no event is raised.
    if (!_activeSection || _activeSection->Root()) return;
    _activeSection = _activeSection->Parent;
    OnOpenSectionEvent();
}

} // namespace orvanta

/*
 * Turns the kinds of a content folder into a list of files to be made: templates, meshes, icons,
 * what destroyed objects leave, and the prewarm lists. Read parses the kinds once, and FilesOf
 * walks them and returns paths and labels with functions that write the text when called. Those
 * for meshes, templates and prewarm lists hold the library through shared_from_this, and the first
 * two also point into its kinds, so the kinds must not move after Read. The library has to live in
 * a shared_ptr for this.
 */
#include "assets/kinds/KindLibrary.h"

#include "assets/kinds/KindTemplate.h"
#include "engine/scene/Files.h"

namespace orvanta {

namespace {

namespace fs = std::filesystem;
using Entries = std::initializer_list<std::pair<std::string_view, Value>>;

// A file that can't be read counts as an empty one.
std::string TextOf(const std::string& path) {
    const Bytes data = Files::Read(path).value_or(Bytes());
    return {data.begin(), data.end()};
}

// Gives file names without folder and extension. A missing folder gives an empty list, since the
// error goes into the error code instead of being thrown.
std::vector<std::string> NamesIn(const std::string& folder, std::string_view extension) {
    std::vector<std::string> names;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, error))
        if (entry.path().extension() == extension) names.push_back(entry.path().stem().string());
    // The order of a folder's entries is not specified, so sorting keeps the order of kinds and
    // books the same on all machines.
    std::ranges::sort(names);
    return names;
}

// Chooses by the first folder of the path: "MapObjects/10103.1" gives "MapObject", and a folder
// outside the table gives nothing. The result points at literals, so it may outlive the path.
std::optional<std::string_view> PrewarmType(std::string_view path) {
    static const std::map<std::string_view, std::string_view> types{
        {"MapObjects", "MapObject"}, {"Units", "Unit"},     {"Decor", "Decor"},    {"Obstacles", "Obstacle"},
        {"Asteroids", "Asteroid"},   {"Effects", "Effect"}, {"Bullets", "Bullet"}, {"Other", "Backlayer"}};
    const auto found = types.find(path.substr(0, path.find('/')));
    return found == types.end() ? std::nullopt : std::optional(found->second);
}

// One file under one label. ClassId is empty for skins, modules and things without a class.
struct Label {
    std::string Name, ClassId, Path;
};

// A kind needs what it says, and the effects that its fields describe.
std::vector<std::string> NeedsOf(const KindStatement& statement) {
    if (statement.Word() == "needs") return statement.Arguments();
    std::vector<std::string> paths;
    // Splitting at the quotes brings the start of a quoted text to the front of a piece. A text
    // "*Hit.1 2" gives "Effects/Hit.1"; without a space the rest of the text is taken.
    for (const std::string& text : Strings::Split(statement.Text, '"'))
        if (text.starts_with('*') || text.starts_with('+'))
            paths.push_back("Effects/" + text.substr(1, text.find(' ') - 1));
    return paths;
}

// A map loads its objects by the labels of their codes. What a kind needs stands under the label of its whole class, or
// of its skin or module.
std::vector<Label> LabelsOf(const Kind& kind) {
    std::vector<Label> labels;
    // A set, so that four levels of one class list a needed file once under the label of the class
    // and not four times.
    std::set<std::pair<std::string, std::string>> shared;
    for (const KindTemplateName& name : kind.Templates()) {
        const std::string_view type = PrewarmType(name.Path).value_or("Effect");
        if (name.Code.starts_with("skin_") || name.Code.starts_with("module_")) {
            // The code "skin_7" goes under "skin_class_7", while a module keeps its code as the
            // label.
            const std::string card = name.Code[0] == 's' ? "skin_class_" + name.Code.substr(5) : name.Code;
            labels.push_back({card, "", name.Path});
            shared.emplace(card, "");
        }
        // Codes that are no numbers end here, skins and modules among them. Folders without a
        // prewarm type were taken as effects above, so they get no label of their own either.
        if (!Strings::ParseInt(name.Code) || type == "Effect" || type == "Bullet") continue;
        labels.push_back({name.Code, name.ClassId, name.Path});
        // Level 3 of class 10100 shares "10100_common" with the other levels; a thing without a
        // class shares under its own code.
        shared.emplace(name.ClassId.empty() ? name.Code : name.ClassId + "_common", name.ClassId);
    }
    for (const KindStatement& statement : kind.Statements) {
        for (const std::string& path : NeedsOf(statement))
            for (const auto& [label, classId] : shared) labels.push_back({label, classId, path});
    }
    return labels;
}

// A battle asks for the fall of an object by its code or class, and for its ruin by its class.
void AddRemains(const Kind& kind, bool wholeClasses, std::vector<MadeFile>& files, std::set<std::string>& made) {
    // The arguments of "leaves" are the fall, the ruin and, if there is a third, the fall after
    // self-destruction. With fewer than two nothing is added.
    const KindStatement* leaves = kind.Last("leaves");
    const std::vector<std::string> remains = leaves ? leaves->Arguments() : std::vector<std::string>();
    if (remains.size() < 2) return;
    const auto add = [&](const std::string& name, const std::string& effect) {
        // The first kind to claim a name keeps it, so the order of the calls decides. "none" is
        // turned away before the name is claimed, which leaves it free for another kind.
        if (effect == "none" || !made.insert(name).second) return;
        files.push_back({"Effects/" + name, "json", [name, effect] {
                             return Json::Write(New<Dictionary>(Entries{{"Name", name}, {"Use", "Effects/" + effect}}));
                         }});
    };
    for (const KindTemplateName& name : kind.Templates()) {
        const std::optional<int32_t> code = Strings::ParseInt(name.Code);
        // One pass takes the templates with a class and the other those without, as wholeClasses
        // says.
        if (!code || name.ClassId.empty() == wholeClasses) continue;
        // A code without a class is rounded down to its hundred: 10156 / 100 * 100 is 10100.
        const std::string classId = name.ClassId.empty() ? std::to_string(*code / 100 * 100) : name.ClassId;
        add(name.Code + ".1.destroy", remains[0]);
        add(classId + ".1.destroy", remains[0]);
        if (remains.size() > 2) add(name.Code + ".1.selfdestroy", remains[2]);
        add(classId + ".destroyed.1", remains[1]);
        if (name.ClassId.empty()) add(name.Code + ".destroyed.1", remains[1]); // An alien tower is a class of its own.
    }
}

// Exists for its initializer, which registers the maker at program start. The maker reads the
// kinds of the folder it is given and lists the files that belong to no bundle.
[[maybe_unused]] const bool added = [] {
    AssetStore::AddMaker([](const std::string& folder) { return KindLibrary::Read(folder)->FilesOf(""); });
    return true;
}();

} // namespace

std::shared_ptr<KindLibrary> KindLibrary::Read(const std::string& contentFolder, std::string more) {
    const auto library = std::make_shared<KindLibrary>();
    library->_folder = contentFolder;
    // Just the names of the books are gathered here; Books reads their texts when they are first
    // asked for.
    library->_bookNames = NamesIn(contentFolder + "/models/Shapes", ".shapes");
    std::vector<std::pair<std::string, std::string>> files;
    for (const std::string& name : NamesIn(contentFolder + "/models/Kinds", ".kinds"))
        files.emplace_back(name, TextOf(contentFolder + "/models/Kinds/" + name + ".kinds"));
    files.emplace_back("More", std::move(more));
    // From here on the kinds stay where they are, as BodyOf remembers their addresses and the file
    // makers refer to them.
    library->_kinds = Kind::ReadAll(files);
    return library;
}

std::set<std::string> KindLibrary::Bundles() const {
    std::set<std::string> bundles;
    for (const Kind& kind : _kinds) bundles.insert(kind.Setting("bundle"));
    // Kinds without a bundle put the empty name into the set, and to FilesOf that name means the
    // shipped files.
    bundles.erase("");
    return bundles;
}

// Fills the list in one go, so pointers to its books stay valid afterwards.
const std::vector<ShapeBook>& KindLibrary::Books() {
    if (!_books.empty()) return _books;
    for (const std::string& name : _bookNames) {
        const std::string file = "Shapes/" + name + ".shapes";
        _books.push_back(ShapeBook::Read(TextOf(_folder + "/models/" + file), file));
    }
    return _books;
}

// The result is a reference to the one remembered body. A call for another kind or look overwrites
// it, so use it before asking again.
const ShapeModel& KindLibrary::BodyOf(const Kind& kind, int32_t look) {
    if (_lastAsked == std::pair(&kind, look)) return _lastBody;
    std::vector<ShapeLine> lines{{"plain 100000", ""}, {Format("level {0}", look), ""}};
    for (const KindStatement& line : kind.Body()) lines.emplace_back(line.Text, line.Place);
    std::vector<const ShapeBook*> books;
    for (const ShapeBook& book : Books()) books.push_back(&book);
    _lastBody = ShapeModel::Make(lines, books);
    // Set after the body is made: if Make throws, the old key still fits the old body.
    _lastAsked = {&kind, look};
    return _lastBody;
}

// Look 2 of Cannon is "Bodies/Cannon.2", and its piece "Gun paint Red" is
// "Bodies/Cannon.2.Gun_paint_Red".
std::string KindLibrary::MeshPath(const Kind& kind, int32_t look, std::string_view piece) {
    return Format("Bodies/{0}.{1}{2}{3}", kind.Title, look, piece.empty() ? "" : ".",
                  Strings::Replace(piece, " ", "_"));
}

std::string KindLibrary::PieceOf(const KindStatement& node) {
    const std::vector<std::string> words = node.Arguments();
    const auto part = std::ranges::find(words, "part"), paint = std::ranges::find(words, "paint");
    // Covers both a node without "part", where the distance to the end is 0, and "part" as the
    // last word, where it is 1.
    if (words.end() - part < 2) return {};
    std::string piece = part[1];
    // Takes "paint" and the capitalised words right behind it: "part Gun paint Red at 0" gives
    // "Gun paint Red". Without "paint" the loop starts at the end and adds nothing.
    for (auto word = paint; word != words.end() && (word == paint || std::isupper(word->front())); ++word)
        piece += " " + *word;
    return piece;
}

// Writes the source of a mesh: all books as includes, then the look as its level, then the lines.
std::string KindLibrary::MeshText(std::span<const KindStatement> lines, int32_t look) const {
    std::string text;
    for (const std::string& name : _bookNames) text += "include Shapes/" + name + "\n";
    text += Format("level {0}\n", look);
    for (const KindStatement& line : lines) text += line.Text + "\n";
    return text;
}

void KindLibrary::AddMeshes(const Kind& kind, std::vector<MadeFile>& files) {
    // A piece is drawn at the look and in the colours of its kind.
    const auto add = [&](std::string_view piece, std::string last, bool isPiece) {
        for (int32_t look = 1, count = kind.LookCount(); look <= count; ++look)
            files.push_back(
                {MeshPath(kind, look, piece), "mesh", [self = shared_from_this(), &kind, look, last, isPiece] {
                     // Runs when the mesh is made. The kind is held by reference, which self keeps
                     // alive.
                     std::vector<KindStatement> lines = kind.Body();
                     if (isPiece)
                         std::erase_if(lines, [](const KindStatement& line) {
                             // The shapes of the body must stay out of a piece, but its paint and
                             // level lines still apply to it.
                             return line.Word() != "paint" && line.Word() != "level";
                         });
                     return self->MeshText(lines, look) + last;
                 }});
    };
    if (!kind.Body().empty()) add("", "", /*isPiece=*/false);
    // A second mesh of the whole body, with the kind's last "plain" statement put behind its
    // lines.
    if (!kind.Setting("plain").empty()) add("plain", kind.Last("plain")->Text, /*isPiece=*/false);
    std::set<std::string> pieces;
    for (const KindStatement& statement : kind.Statements) {
        const std::string piece = statement.Word() == "node" ? PieceOf(statement) : "";
        // Nodes that show the same piece share a mesh. The colours are part of the name, so "Gun"
        // and "Gun paint Red" become two.
        if (!piece.empty() && pieces.insert(piece).second) add(piece, "use " + piece, /*isPiece=*/true);
    }
}

void KindLibrary::AddTemplates(const Kind& kind, std::vector<MadeFile>& files) {
    for (const KindTemplateName& name : kind.Templates())
        files.push_back({name.Path, "json", [self = shared_from_this(), &kind, name] {
                             return KindTemplate::Write(*self, kind, name, KindTemplate::Purpose::Game);
                         }});
}

void KindLibrary::AddIcons(const Kind& kind, std::vector<MadeFile>& files) const {
    const std::string picture = IconPath(kind);
    // The picture is looked up while listing: without it, or without an "icon" statement, no icon
    // is listed.
    if (!kind.Last("icon") || !Files::Exists(_folder + "/art/" + picture + ".webp")) return;
    for (const std::string& name : kind.IconNames())
        files.push_back({"Art/FallbackSprites/" + name, "sprite", [picture] {
                             return Json::Write(New<Dictionary>(Entries{{"Picture", picture}}));
                         }});
}

std::vector<MadeFile> KindLibrary::FilesOf(std::string_view bundle) {
    std::vector<MadeFile> files;
    std::unordered_map<std::string, std::vector<std::string>> labels;
    std::set<std::string> remains;
    for (const Kind& kind : _kinds) {
        // Labels come from the kinds of all bundles, because a file of this bundle may be needed
        // by a kind of another one.
        for (Label& label : LabelsOf(kind)) labels[label.Path].push_back(std::move(label.Name));
        if (bundle.empty()) AddIcons(kind, files);
        if (kind.Setting("bundle") != bundle) continue;
        AddMeshes(kind, files);
        AddTemplates(kind, files);
    }
    // An alien tower has a single code inside the class of another tower, whose ruin it must not claim.
    for (const bool wholeClasses : {true, false}) {
        // The first pass lets whole classes claim their names, and the second gives single codes
        // what is still free.
        for (const Kind& kind : _kinds)
            if (bundle.empty()) AddRemains(kind, wholeClasses, files, remains);
    }
    for (MadeFile& file : files)
        if (const auto found = labels.find(file.Path); found != labels.end()) file.Labels = found->second;
    if (bundle.empty() && !_kinds.empty())
        files.push_back({"PrewarmDataHolder", "json", [self = shared_from_this()] { return self->PrewarmLists(); }});
    return files;
}

// Starts with the units of the settings file, if it can be read, and merges the labels of all
// kinds into them by name.
std::string KindLibrary::PrewarmLists() const {
    const auto lists = New<List>();
    std::unordered_map<std::string, Dictionary*> byName;
    Value written;
    if (Json::TryRead(TextOf(_folder + "/settings/PrewarmDataHolder.json"), written) && written.AsDictionary())
        if (const List* units = (*written.AsDictionary())["Units"].AsList())
            for (const Value& unit : *units) {
                lists->Add(unit);
                if (unit.AsDictionary()) byName[(*unit.AsDictionary())["Name"].ToText()] = unit.AsDictionary();
            }
    for (const Kind& kind : _kinds)
        for (const Label& label : LabelsOf(kind)) {
            const std::optional<std::string_view> type = PrewarmType(label.Path);
            if (!type) continue;
            // A null entry means that no unit has this name yet. The list owns the units, and the
            // map just points at them.
            Dictionary*& unit = byName[label.Name];
            if (!unit) {
                const auto made = New<Dictionary>(Entries{{"Name", label.Name}, {"Class", label.ClassId}});
                lists->Add(made);
                unit = made.get();
            }
            unit->Add("Templates", New<List>());
            // The type stands for the first folder, so "MapObjects/10103.1" is written as type
            // "MapObject" and name "10103.1".
            const std::string name = label.Path.substr(label.Path.find('/') + 1);
            (*unit)["Templates"].AsList()->Add(New<Dictionary>(Entries{{"Type", *type}, {"Name", name}}));
        }
    return Json::Write(New<Dictionary>(Entries{{"Class", "PrewarmDataHolder"}, {"Units", lists}}));
}

} // namespace orvanta

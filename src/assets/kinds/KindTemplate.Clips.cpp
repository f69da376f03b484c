// The clips of a kind, fitted to the bones of its body, and the animator that the view classes switch between them.
#include "assets/kinds/KindTemplate.h"

#include "engine/draw/shapes/ShapeBook.h"

namespace orvanta {

namespace {

using Entries = std::initializer_list<std::pair<std::string_view, Value>>;
using Items = std::initializer_list<Value>;

// Shared by the switches that SwitchTo describes and by the step from a clip to its Next.
constexpr float BlendSeconds = 0.1f;
constexpr std::string_view Switcher = "AnimatorViewController_OV_Wex";

// What plays in each standard state of the view controllers: the first of these clips that the kind has.
constexpr std::array<std::array<std::string_view, 3>, 13> StandardClips{{{"IDLE", "Idle"},
                                                                         {"MOVE", "Move", "Idle"},
                                                                         {"ATTACK", "Attack"},
                                                                         {"DEATH", "Death"},
                                                                         {"KAMIKAZE", "Kamikaze", "Death"},
                                                                         {"ACTIVATION", "Activation"},
                                                                         {"WORK", "Work", "Idle"},
                                                                         {"CREATE_FROM_FACTORY", "Create", "Move"},
                                                                         {"FEAR", "Fear", "Move"},
                                                                         {"DEATH_EPIC", "EpicDeath", "Death"},
                                                                         {"IDLE_SPECIAL", "SpecialIdle", "Idle"},
                                                                         {"ATTACK_FLYING", "AirAttack", "Attack"},
                                                                         {"DEATH_FEAR", "FearDeath", "Death"}}};

// Times are written as shares of the clip, values as changes of the pose at rest.
Value CurveOf(const ShapeLine& line, float length, float factor, float offset) {
    // A key line names a node before the thing it drives, so that thing is word 2; a curve line
    // has its parameter at word 1. The numbers are read from behind this word.
    const std::string& what = line.Word(line.Word(0) == "key" ? 2 : 1);
    std::vector<Vector2> keys;
    // NAN stands for a number that is not there, since 0 is a valid time and a valid value.
    const auto number = [&](size_t index) { return line.Number(what, index, NAN); };
    // With length 2, factor 1 and offset 0.5, the numbers 0 0 0.5 1 become the keys (0, 0.5) and
    // (1, 1.5).
    for (size_t i = 0; !std::isnan(number(i + 1)); i += 2)
        keys.push_back({number(i) * length, number(i + 1) * factor + offset});
    // The loop stops at the first pair without a value, so a number still found at this index is a
    // time left alone by an odd count.
    if (keys.empty() || !std::isnan(number(keys.size() * 2))) line.Fail("keys are pairs of time and value");
    // Gives the slope of the stretch that ends at key "to". It is 0 before the first key, after
    // the last, without "linear", and between keys of equal time, which would divide by zero.
    const auto slope = [&](size_t to) {
        const bool isLine = line.Has("linear") && to > 0 && to < keys.size() && keys[to].x > keys[to - 1].x;
        return isLine ? (keys[to].y - keys[to - 1].y) / (keys[to].x - keys[to - 1].x) : 0.0f;
    };
    const auto curve = New<List>();
    // A row is time, value, slope in, slope out. Linear keys (0, 0) and (2, 6) give the rows 0 0 0
    // 3 and 2 6 3 0. "shown" is on or off, so it holds its value instead of sloping to the next
    // one.
    for (size_t i = 0; i < keys.size(); ++i)
        curve->Add(New<List>(Items{keys[i].x, keys[i].y, slope(i), what == "shown" ? Value("hold") : slope(i + 1)}));
    return curve;
}

// The record has no "From", unlike the step to Next in AddAnimator. Its conditions name the two
// parameters that AddAnimator declares, and the code must be the place of the state in the list of
// names.
Value SwitchTo(const std::string& state, int32_t code) {
    const auto conditions =
        New<List>(Items{New<Dictionary>(Entries{{"Parameter", "DoSwitch"}}),
                        New<Dictionary>(Entries{{"Parameter", "Code"}, {"Test", "Equal"}, {"Value", code}})});
    return New<Dictionary>(Entries{{"To", state}, {"Duration", BlendSeconds}, {"Conditions", conditions}});
}

// An animator finds what it moves from its own node.
void StartPathsAt(const std::string& start, const List& curves, const KindStatement& said) {
    // This changes the records of the clip itself, so it may run once for a clip: a path that is
    // already cut no longer begins with the start.
    for (const Value& curve : curves) {
        const std::string path = (*curve.AsDictionary())["Path"].ToText();
        if (path != start && !path.starts_with(start + "/")) said.Fail("\"" + path + "\" is not below this node");
        // From "Facing/Model", the path "Facing/Model/Gun" becomes "Gun". The start itself is
        // shorter than the cut, and substr throws beyond the end, so the minimum turns it into an
        // empty path.
        curve.AsDictionary()->Set("Path", path.substr(std::min(path.size(), start.size() + 1)));
    }
}

// The index is a place in the same list of names from which AddAnimator takes its codes. With the
// states Idle and Attack, MOVE finds no Move and falls back to Idle, index 0; a state with neither
// clip gets no row.
Value StateMap(const std::vector<std::string>& states) {
    const auto rows = New<List>();
    for (const auto& [state, first, second] : StandardClips) {
        auto found = std::ranges::find(states, first);
        if (found == states.end()) found = std::ranges::find(states, second);
        if (found == states.end()) continue;
        rows->Add(
            New<Dictionary>(Entries{{"State", state}, {"Index", int32_t(found - states.begin())}, {"Weight", 1}}));
    }
    return rows;
}

} // namespace

// A clip with a length replaces the one of its name; without one, that one is carried on.
void KindTemplate::ReadClips() {
    // The clip that the following key, event and curve lines add to, so the order of statements
    // matters. It is set anew at each clip line, right after the list may have grown, and no older
    // pointer is used again.
    Clip* clip = nullptr;
    for (const KindStatement& statement : All({"clip", "key", "event", "curve"})) {
        const ShapeLine line(statement.Text, statement.Place);
        if (statement.Word() != "clip") {
            if (!clip) line.Fail("this belongs to a clip");
            if (statement.Word() == "key") AddKeys(*clip, line, statement);
            if (statement.Word() == "event") AddEvent(*clip, line);
            if (statement.Word() == "curve")
                clip->ParameterCurves->Add(New<Dictionary>(
                    Entries{{"Parameter", line.Word(1)}, {"Curve", CurveOf(line, clip->Length, 1, 0)}}));
            continue;
        }
        const auto known = std::ranges::find(_clips, line.Word(1), &Clip::Name);
        const float length = line.Number(line.Word(1), 0, 0);
        if (length <= 0 && known == _clips.end()) line.Fail("a new clip needs its length");
        clip = known == _clips.end() ? &_clips.emplace_back() : &*known;
        // Without a length the clip keeps its curves and events, and the other words of the line
        // are not read. With one, the assignment below drops all that was gathered under this
        // name.
        if (length <= 0) continue;
        *clip = {line.Word(1), length, line.Has("loop"), std::string(line.WordAfter("then"))};
        // The holder is the node from which the paths of this clip start. It stays empty if an
        // inherited line names a node that this body lacks.
        if (const Node* holder = line.Has("on") ? FindNode(line.WordAfter("on"), &statement) : nullptr)
            clip->Holder = holder->Path;
    }
}

void KindTemplate::AddKeys(Clip& clip, const ShapeLine& line, const KindStatement& statement) {
    // Nothing is found when an inherited key names a node that this body lacks. The key is then
    // dropped, and the rest of the clip still works.
    const Node* node = FindNode(line.Word(1), &statement);
    if (!node) return;
    // The root has "." as its own path, but in a curve it is the empty path.
    std::string path = node->Parent ? node->Path : "";
    if (!path.starts_with(clip.Holder)) line.Fail("this is not below \"" + clip.Holder + "\"");
    // With the holder "Facing/Model", the path "Facing/Model/Gun" becomes "Gun", and the holder
    // itself becomes the empty path.
    if (!clip.Holder.empty()) path = path == clip.Holder ? "" : path.substr(clip.Holder.size() + 1);
    const auto drive = [&](std::string_view component, const std::string& member, float factor, float offset) {
        clip.Curves->Add(New<Dictionary>(Entries{{"Path", path},
                                                 {"Component", component},
                                                 {"Member", member},
                                                 {"Curve", CurveOf(line, clip.Length, factor, offset)}}));
    };
    const std::string& what = line.Word(2);
    const size_t dot = what.find('.');
    // "move.y" splits into "move" and "y". Without a dot the word is the whole text and the rest
    // is empty.
    const std::string word = what.substr(0, dot), rest = dot == what.npos ? "" : what.substr(dot + 1);
    if (what == "shown") return drive("SceneObject", "Active", 1, 0);
    // The whole text is the member here, with any dot in it, so this test comes before the one
    // that uses the split.
    if (what[0] == '_') return drive("Material", what, 1, 0);
    // A capital letter means a component and its member, divided at the first dot. The cast is
    // needed because isupper is undefined for negative characters.
    if (std::isupper(uint8_t(what[0]))) return drive(word, rest, 1, 0);
    // The count shows afterwards whether the loop drove anything. An unknown word such as
    // "spin.x", or "move" without its axis, leaves it as it was and fails.
    const int32_t before = clip.Curves->Count();
    // "size" alone drives three axes, "size.x" one. Moves and turns are added to the pose at rest,
    // sizes multiply it: at rest height 2 a move.y of 0.5 gives 2.5, at rest scale 2 a size of 1.5
    // gives 3. The nodes must therefore have their final pose before the clips are read.
    for (const auto& [axis, of] : {std::pair("x", &Vector3::x), {"y", &Vector3::y}, {"z", &Vector3::z}}) {
        if (rest != axis && what != "size") continue;
        if (word == "move") drive("Transform", std::string("LocalPosition.") + axis, 1, node->Position.*of);
        if (word == "turn") drive("Transform", std::string("LocalEuler.") + axis, 1, node->Euler.*of);
        if (word == "size") drive("Transform", std::string("LocalScale.") + axis, node->Scale.*of, 0);
    }
    if (clip.Curves->Count() == before) line.Fail("\"" + what + "\" is nothing that a clip can drive");
}

// Bodies share their clips, but only some view classes listen to each event.
void KindTemplate::AddEvent(Clip& clip, const ShapeLine& line) {
    const std::string& method = line.Word(1);
    const ClassInfo* view = _purpose == Purpose::Game ? ClassInfo::Named(_view) : nullptr;
    int32_t parameters = view ? view->ParameterCount(method) : -1;
    for (const KindStatement& statement : All({"add"})) {
        const ClassInfo* beside = _purpose == Purpose::Game ? ClassInfo::Named(statement.Arguments()[0]) : nullptr;
        // The largest count wins, so the argument is written as soon as one of the classes takes
        // it.
        if (beside) parameters = std::max(parameters, beside->ParameterCount(method));
    }
    // Below zero no class of this template was found to have the method, and the event is dropped.
    // Outside the game that is true of every event.
    if (parameters < 0) return;
    const auto event = New<Dictionary>(Entries{{"Time", line.Numbers(1)[0] * clip.Length}, {"Method", method}});
    if (parameters > 0) event->Set("Argument", line.WordCount() > 2 ? Value(line.Word(2)) : line.Number(method, 0, 0));
    clip.Events->Add(event);
}

// Writes the clip into the assets under its own name and returns the reference to it. Asking again
// sets the same entry, so several users of a clip share one asset.
std::optional<Value> KindTemplate::ClipReference(std::string_view name) {
    const auto clip = std::ranges::find(_clips, name, &Clip::Name);
    if (clip == _clips.end()) return {};
    std::vector<Value> events(clip->Events->begin(), clip->Events->end());
    // The sort works on a copy and is stable: events at the same time stay in the order in which
    // they were said.
    std::ranges::stable_sort(events, {}, [](const Value& event) { return (*event.AsDictionary())["Time"].ToFloat(); });
    const auto inOrder = New<List>();
    for (const Value& event : events) inOrder->Add(event);
    _assets->Set(name, New<Dictionary>(Entries{{"Class", "AnimationClip"},
                                               {"Length", clip->Length},
                                               {"Loop", clip->Loops},
                                               {"Curves", clip->Curves},
                                               {"ParameterCurves", clip->ParameterCurves},
                                               {"Events", inOrder}}));
    return "@#" + clip->Name;
}

// Each node has the states that were said for it last.
void KindTemplate::AddAnimators() {
    std::set<const Node*> done;
    std::vector<KindStatement> all = All({"states"});
    // Going backwards, the last statement for a node is met first, and the set of done nodes turns
    // the earlier ones away.
    std::ranges::reverse(all);
    for (const KindStatement& said : all) {
        std::vector<std::string> names = said.Arguments();
        // "states on Turret Idle Fire" gives Turret the states Idle and Fire. Without "on" all the
        // words are clips, and the node is the root.
        const bool isPlaced = names.size() > 1 && names[0] == "on";
        Node* node = FindNode(isPlaced ? names[1] : "Root", &said);
        if (isPlaced) names.erase(names.begin(), names.begin() + 2);
        if (node && done.insert(node).second) AddAnimator(*node, said, names);
    }
}

// The place of a clip in the list of states is the number by which the view classes ask for it.
void KindTemplate::AddAnimator(Node& node, const KindStatement& said, const std::vector<std::string>& names) {
    // A clip may be left empty because its keys and events did not fit this body or its classes.
    // If that is true of all the named clips, the node gets no animator.
    const auto moves = [&](const Clip& clip) {
        return std::ranges::count(names, clip.Name) > 0 &&
               clip.Curves->Count() + clip.Events->Count() + clip.ParameterCurves->Count() > 0;
    };
    if (std::ranges::none_of(_clips, moves)) return;
    const auto states = New<List>(), transitions = New<List>(), groups = New<List>();
    const auto parameters = New<List>(Items{New<Dictionary>(Entries{{"Name", "Code"}, {"Kind", "Whole"}}),
                                            New<Dictionary>(Entries{{"Name", "DoSwitch"}, {"Kind", "Trigger"}})});
    // A set, because several clips may drive the same parameter, which is to be declared once.
    std::set<std::string> numbers;
    for (const std::string& name : names) {
        const std::optional<Value> clip = ClipReference(name);
        if (!clip) said.Fail("there is no clip \"" + name + "\"");
        const int32_t code = int32_t(std::ranges::find(names, name) - names.begin());
        const Clip& read = *std::ranges::find(_clips, name, &Clip::Name);
        // The code is the first place of the name, and the groups have one row per name so far, so
        // the two are equal just at its first mention. In Idle, Move, Idle the third name has code
        // 0 against 2 rows: it gets a row, but no second state, and its paths are not cut again.
        if (code == groups->Count()) {
            if (node.Parent) StartPathsAt(node.Path, *read.Curves, said);
            for (const Value& curve : *read.ParameterCurves)
                numbers.insert((*curve.AsDictionary())["Parameter"].ToText());
            if (!read.Next.empty())
                transitions->Add(New<Dictionary>(
                    Entries{{"From", name}, {"To", read.Next}, {"ExitTime", 1}, {"Duration", BlendSeconds}}));
            states->Add(New<Dictionary>(Entries{{"Name", name}, {"Clip", *clip}}));
            // A lone state goes on undisturbed.
            if (names.size() > 1) transitions->Add(SwitchTo(name, code));
        }
        groups->Add(New<Dictionary>(
            Entries{{"StartStateName", name}, {"Code", code}, {"StartClip", *clip}, {"IsLoop", read.Loops}}));
    }
    for (const std::string& name : numbers)
        parameters->Add(New<Dictionary>(Entries{{"Name", name}, {"Kind", "Number"}}));
    ComponentOf(node, "Animator")
        .Set("Controller", New<Dictionary>(Entries{{"Class", "AnimatorController"},
                                                   {"Parameters", parameters},
                                                   {"States", states},
                                                   {"Transitions", transitions}}));
    const ObjectClass* view = _purpose == Purpose::Game ? ObjectClass::Named(_view) : nullptr;
    // The switcher is for the game, and there either for a kind with a view class or for an
    // animator that was placed with "on".
    const bool isAskedFor = view || (_purpose == Purpose::Game && said.Arguments()[0] == "on");
    if (!isAskedFor || !ObjectClass::Named(Switcher)) return;
    Dictionary& switcher = ComponentOf(node, Switcher);
    switcher.Set("ChangeStateAnimator", node.Path);
    switcher.Set(
        "Desc", New<Dictionary>(Entries{{"Class", "AnimatorViewControllerDesc_OV_Wex"}, {"SpecialStateBind", groups}}));
    // Just the animator of the root is tied to the view, and just if its class has the index map.
    // These fields are set before AddView runs, so a view statement can still replace them.
    if (!view || node.Parent || !view->FindField("AnimationIndexMap")) return;
    ComponentOf(node, _view).Set("AnimatorVC", ".");
    ComponentOf(node, _view).Set("AnimationIndexMap", StateMap(names));
}

} // namespace orvanta

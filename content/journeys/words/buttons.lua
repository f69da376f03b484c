-- Who presses every button of every building, with empty hands and with full ones. Either what it says happens, or he is
-- told why not. He takes what stands there, and what the bar offers for it: so a new building is tried, too.

local function bar() return buttons_of("UIFormSelectedObject") end

local findings = {}
local function note(what, ...)
    table.insert(findings, what:format(...))
    tell(findings[#findings])
end

-- What a press may change

local function look()
    return { windows = windows(), question = texts_of("UIFormMessageBox"), notices = texts_of("UIFormMessages"),
             bar = bar(), view = state(), spot = place_of_cell(0, 0), world = state_of_world() }
end

local function answer(before, now)
    if now.view ~= before.view then return "another view" end
    if now.notices ~= before.notices and now.notices ~= "" then return now.notices end
    for name in now.windows:gmatch("/%w+") do
        if not (before.windows .. "/"):find(name .. "/", 1, true) then return name .. now.question end
    end
    if now.question ~= before.question and now.question ~= "" then return now.question end
    if now.world ~= before.world then return "it happens" end
    local is_far = math.abs(now.spot.x - before.spot.x) + math.abs(now.spot.y - before.spot.y) > 100
    if is_far and now.windows ~= before.windows then return "another place" end
end

local function answer_to(act) -- within two seconds; nil: there is none
    local is_read = deadline(5) -- Who is told the same twice sees no news until the first has gone.
    while texts_of("UIFormMessages") ~= "" and not is_read() do coroutine.yield() end
    local before, is_late, new_bar = look(), nil, 0
    act()
    is_late = deadline(2)
    while not is_late() do
        settle(3)
        local now = look()
        local found = answer(before, now)
        if found then return found end
        if now.bar ~= before.bar and now.windows == before.windows then new_bar = new_bar + 1 end
        if new_bar > 4 then return "another bar" end
    end
end

-- All numbers of a text. "2 692" is one.
local function numbers_in(text)
    local found = {}
    for _ = 1, 2 do text = text:gsub("(%d)\xC2\xA0(%d)", "%1%2") end
    for number in text:gmatch("%d+") do found[math.tointeger(tonumber(number))] = true end
    return found
end

-- Nothing may cost what the last button or its question has not named.
local function check_price(told, before, price)
    for good, count in pairs(before) do
        local lost = count - has(good)
        if has(good) < 0 then note("%s leaves him %d %s", told, has(good), good) end
        if lost > 0 and good ~= "builders" and not numbers_in(price)[lost] then
            note("%s takes %d %s, and says %s", told, lost, good, price)
        end
    end
end

local function goods()
    local owned = {}
    for name in keys_of_world("user", "resources"):gmatch("%S+") do owned[name] = has(name) end
    return owned
end

-- What he agrees to. All other windows are read and closed.
local function offer()
    for _, name in ipairs({ "UIFormMessageBox/#Yes", "UIFormInfoAndUpgrade/#UpgradeButton",
                            "UIFormReinforceConfirmation/#ReinforceButton" }) do
        local is_late = deadline(5) -- It fades in.
        while sees(name) and hindrance(name) ~= "" and not is_late() do settle(3) end
        if sees(name) and hindrance(name) == "" and texts_of(name) ~= "|OK" then return name end
    end
end

local function tap_in_time(name) -- false: the work that it is about has just ended
    local fine, problem = pcall(tap, name)
    if not fine and (sees(name) or bar():find(name, 1, true)) then error(problem, 0) end
    return fine
end

-- It gives whether money may have a say: a price is named, or something asked. What he is told when he lacks a good is the
-- same everywhere, and read to its end once.
local has_lacked = {}
local function press(name, told)
    local before, answers, price = goods(), {}, nil
    local is_paid = next(numbers_in(texts_of(name)))
    while name and #answers < 6 do
        price = texts_of(name) .. texts_of("UIFormMessageBox")
        local is_in_time
        local found = answer_to(function() is_in_time = tap_in_time(name) end)
        if not is_in_time then break end
        if not found then note("%s: %s answers nothing", told, name) end
        table.insert(answers, found or "nothing")
        settle(10)
        name = offer()
        local lack = texts_of("UIFormMessageBox"):match("^|You lack %D+")
        if lack and has_lacked[lack] then break end
        has_lacked[lack or ""] = true
    end
    log(told .. ": " .. table.concat(answers, " > "))
    check_price(told, before, price)
    return is_paid or #answers > 1
end

-- Back to the map

local home
local function is_over()
    local center = middle()
    return windows() == "" and state() == home and hindrance_on_map(center.x, center.y) == ""
end

local function hear_story() -- It may go from place to place.
    local quiet = 0
    while quiet < 90 do
        quiet = quiet + 1
        if story_waits() then
            go_on_with_story()
            quiet = 0
        end
        coroutine.yield()
    end
end

local function come_home()
    local refuse = bar():match("%w+_refuse")
    if refuse then tap(refuse) end
    if sees("UIFormDialogs/#Box") then hear_story() end
    for _ = 1, 8 do
        local has_window = windows() ~= ""
        -- Effects cover the map for a while. There the back key would ask whether to end the game, and that a bit late.
        for _ = 1, has_window and 1 or 150 do
            if is_over() then return end
            if not close_while_waiting() then coroutine.yield() end
        end
        go_back()
        settle(has_window and 10 or 60)
    end
    error("no way leads back from " .. state() .. " " .. windows(), 0)
end

-- One thing after the other. Its buttons begin with its name.

local function select(thing)
    local function is_selected() return bar():find(thing.name .. "_", 1, true) end
    for _ = 1, 3 do
        if is_selected() then return true end
        thing.touch()
        local is_late = deadline(1)
        while not is_selected() and not is_late() do settle(3) end
        settle(10) -- The buttons of the bar come one after the other.
    end
    return is_selected()
end

local known = {}
local function next_button(thing, case) -- What ends the work comes last.
    local last
    for name in bar():gmatch(" (" .. thing.name .. "_%S+)") do
        if not known[name] and not known[case .. name] then
            if not name:find("_cancel$") then return name end
            last = name
        end
    end
    return last
end

local function press_all_of(thing, case) -- whether there was anything new
    local count = 0
    while count < 20 and thing.exists() and select(thing) do
        local name = next_button(thing, case)
        if not name then break end
        known[case .. name], count = true, count + 1
        if not press(name, name .. case) then known[name] = true end
        come_home()
    end
    return count > 0
end

-- What may become of it. A hand that is full wants to try what an empty one has ended.
local cases = { { ", at rest" }, { ", at work", "upgrade_by_itself" }, { ", researching", "research_by_itself" },
                { ", producing", "order_by_itself" }, { ", worn out", "wear_out" } }

local function press_all_on(thing)
    for _, case in ipairs(cases) do
        local name, command_name, has_begun = case[1], case[2], false
        local function begins() return run_command(command_name, 0, { building = thing.id, seconds = 3600 }) == "" end
        for rich, hands in ipairs({ ", empty hands", ", full hands" }) do
            for _ = 1, 4 do
                local is_at_it = has_begun and world("map", thing.id, "state") ~= 2
                if command_name and not is_at_it and not begins() then break end
                has_begun = true
                command("change_fortune", 0, { rich = rich - 1 })
                if not press_all_of(thing, name .. hands) then break end
            end
        end
    end
end

local function object(id)
    return { id = id, name = tostring(class_of(world("map", id, "code"))),
             exists = function() return world("map", id, "code") ~= 0 end,
             touch = function()
                 look_at_object(id)
                 tap_object(id)
             end }
end

-- The hive is a place of its own, and so is space.
local function is_here(code)
    local is_in_hive, is_asteroid = rule("items", code, "zerg_base") == "True", code // 100000 == 5
    return code > 0 and not is_asteroid and is_in_hive == sees("UIFormRuzozBaseMain")
end

function expect_answers()
    wait_until_sent()
    if #findings > 0 then error(#findings .. " buttons don't do what they say", 0) end
end

-- Several journeys share them: this one takes every so many classes, from the given one on.
function press_every_button(part, parts)
    is_interrupted, home = true, state()
    local places, count = {}, 0
    for id = 1, new_id() - 1 do
        local class = class_of(world("map", id, "code"))
        if is_here(world("map", id, "code")) and pcall(place_of_object, id) then
            if not places[class] then places[class], count = count % parts + 1, count + 1 end
            if places[class] == part and select(object(id)) then
                press_all_on(object(id))
                places[class] = 0
            end
        end
    end
end

function press_buttons_of(name, touch) -- of what is no object of the world
    press_all_of({ name = name, touch = touch, exists = function() return true end }, "")
end

-- A player without a plan, whose whims come from the seed.
local longest_texts = { "a", "12345", "Ünïcode ☄ Ω", "<b>bold</b>", string.rep("long ", 40) }
local last_steps, steps_done = {}, 0

local function remember(step)
    if tells_every_step then tell(step) end
    table.insert(last_steps, step)
    if #last_steps > 12 then table.remove(last_steps, 1) end
end

local function anywhere()
    local center = middle()
    return math.random() * 2 * center.x, math.random() * 2 * center.y
end

local function go_back_but_stay()
    remember("back")
    go_back()
    settle(60) -- The question whether to end the game has come by then.
    if sees("UIFormMessageBox/#No") and hindrance("UIFormMessageBox/#No") == "" then tap("UIFormMessageBox/#No") end
end

-- The developers' tools may break what they like, so he leaves them alone.
local function is_his(path) return not path:find("Debug") or path:find("/Close$") end

-- It gives false when there is none.
local function tap_one_of(is_meant)
    local controls = {}
    for _, control in ipairs(reachable()) do
        if is_meant(control.path) then table.insert(controls, control) end
    end
    if #controls == 0 then return false end
    local control = controls[math.random(#controls)]
    remember("tap " .. control.path)
    tap_at(control.x, control.y)
    return true
end

local function tap_something()
    if not tap_one_of(is_his) and #reachable() > 0 then go_back_but_stay() end
end

-- What he has pressed may still be at it.
local function go_back_at_once()
    tap_something()
    settle(math.random(0, 4))
    go_back_but_stay()
end

local function select_something()
    if state() ~= "Builder" or not is_map_loaded() then return end
    local count = new_id() - 1
    local first = math.random(count)
    for id = first, first + count - 1 do
        id = id % count + 1
        local is_shown, place = pcall(place_of_object, id) -- Not all of the world's objects stand on the map.
        if is_shown and hindrance_on_map(place.x, place.y) == "" then
            remember("select " .. id)
            tap_at(place.x, place.y)
            return settle(15)
        end
    end
end

-- The bar of what he has selected offers his items, boosts and tokens, too.
local function use_what_he_has()
    if not sees("UIFormSelectedObject") then select_something() end
    if not tap_one_of(function(path) return path:find("^UIFormSelectedObject/") end) then return end
    settle(math.random(10, 30))
    if math.random(4) > 1 then tap_one_of(function(path) return path:find("/Yes$") end) end
end

local function leave_for_a_while()
    remember("leave")
    leave()
    pass(math.random(1, 30))
    come_back()
end

-- As a phone does it without a word. Whoever has started the journey starts it again, for the steps that remain.
local function be_killed()
    if faults_noticed() > 0 then return end -- They would be forgotten.
    tell("killed after " .. steps_done .. " steps")
    kill()
end

local whims = {
    { 45, tap_something },
    { 10, use_what_he_has },
    { 5, go_back_at_once },
    { 12, function()
        local x, y = anywhere()
        remember("touch " .. x .. " " .. y)
        tap_at(x, y)
    end },
    { 8, function()
        local x, y = anywhere()
        remember("drag")
        drag(x, y, anywhere())
    end },
    { 3, function() remember("pinch") pinch(0.3 + math.random() * 2) end },
    { 3, function() remember("hold") hold(anywhere()) end },
    { 4, function() remember("type") type_text(longest_texts[math.random(#longest_texts)]) end },
    { 4, go_back_but_stay },
    { 4, function()
        local time = math.random(1, 90)
        remember("wait " .. time)
        pass(time)
    end },
    { 1, function() if math.random(5) > 1 then leave_for_a_while() else be_killed() end end },
    { 1, function()
        local fault = ({ "Late", "Lost", "Twice", "Cut" })[math.random(4)]
        remember("fault " .. fault)
        faults('{"' .. fault .. '": 1}')
    end },
}

local function follow_a_whim()
    local chance = math.random(100)
    for _, whim in ipairs(whims) do
        chance = chance - whim[1]
        if chance <= 0 then return whim[2]() end
    end
end

-- Something must always take a tap, be it the map, or a window that a tap anywhere closes, or what an arrow points at.
local framed = "UIFormCursorMarker/#Rim"
local function expect_a_way_on()
    local center, cover = middle(), ""
    local came = pcall(wait_until, "something to tap", function()
        if #reachable() > 0 then return true end
        cover = hindrance_on_map(center.x, center.y)
        if cover == "" then return true end
        local place = sees(framed) and touch_of(framed) or center
        tap_at(place.x, place.y)
    end, 300) -- A busy machine takes long.
    if not came then error("nothing can be tapped, and over the map lies " .. cover, 0) end
end

function play_at_random(steps)
    takes_all_as_it_comes = true
    announce("outside the safe area: UIFormCursorMarker") -- It points at what lies there.
    announce("fsc_tstore_failed") -- a coupon that does not exist
    announce("fli_error_login_already_exists") -- He wished for a name that somebody has, or he himself.
    announce("Not prewarmed") -- He opens windows in a battle that no player has time for.
    announce("Can not to get news") -- Its answer was lost.
    announce("test_gamecenter") -- The network that stands in for others gives him this name, or the next.
    announce("test_facebook")
    announce("the channel is shut down") -- He began a new session while the old one was connecting.
    announce("!OurSquadInfoIsValid") -- He was faster than what the squad's bases come from.
    math.randomseed(seed())
    run_command("find_items", 0, {})
    local faults_before = 0
    for step = 1, steps do
        steps_done = step
        local fine, problem = pcall(function()
            follow_a_whim()
            settle(math.random(1, 15))
            expect_a_way_on()
        end)
        if not fine or faults_noticed() > faults_before then
            picture("chance_" .. seed() .. "_" .. step)
            tell("step " .. step .. ": " .. (fine and last_fault() or problem) .. " after " .. table.concat(last_steps, ", "))
            if not fine then error(problem, 0) end
            faults_before = faults_noticed()
        end
        if step % 20 == 0 or step == steps then tell(step .. " steps") end
    end
end

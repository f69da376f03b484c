-- Fingers on the screen. A tap waits a moment for forms to arrive, and then fails on what a player could not touch.

local function wait_for_reach(what, find_hindrance, limit)
    local is_late, hindrance = deadline(limit or 5), find_hindrance()
    while hindrance ~= "" do
        if is_late() then give_up(what .. " can't be tapped: " .. hindrance) end
        if not close_while_waiting(what) then coroutine.yield() end
        hindrance = find_hindrance()
    end
end

-- With --shots, each form stands still for its picture before he goes on, and then the clock has to make up for it.
function wait_for_pictures()
    while awaits_pictures() or seconds_behind() > 0.5 do coroutine.yield() end
end

function tap_at(x, y)
    press_at(x, y)
    coroutine.yield()
    release_at(x, y)
    coroutine.yield()
end

function hindrance(name)
    clear_view(name)
    return touch_of(name).hindrance
end

-- What slides in comes to rest first. Some things never do.
local function rests(touch, before, looks)
    return looks > 40 or before and math.abs(touch.x - before.x) < 2 and math.abs(touch.y - before.y) < 2
end

-- He taps what he sees. Where that lies under an element that shows nothing, `find_taker` names this one, or gives nil.
local tap_for, tap_map
function tap_for(name, find_taker, limit)
    reopen_window()
    wait_for_object(name)
    wait_for_pictures()
    local touch, before, looks = nil, nil, 0
    wait_for_reach("\"" .. name .. "\"", function()
        before, touch, looks = touch, touch_of(name, find_taker()), looks + 1
        if touch.hindrance ~= "" then return touch.hindrance end
        return rests(touch, before, looks) and "" or "it moves"
    end, limit)
    log_tap(name)
    local below = busy_seed() ~= 0 and windows()
    tap_at(touch.x, touch.y)
    remember_tap(name, below)
    if was_tap_lost(function() return touch_of(name, find_taker()).hindrance end) then tap_for(name, find_taker, limit) end
end
function tap_on(name, taker) tap_for(name, function() return taker end) end
function tap(name, limit) tap_for(name, function() end, limit) end


-- A place that is no element of its own
function tap_spot(x, y)
    clear_view()
    log_tap(("%.0f, %.0f"):format(x, y))
    tap_at(x, y)
    if lies_under_uninvited(hindrance_on_map(x, y)) then tap_spot(x, y) end
end

-- What he wants may happen by itself before he gets there.
function tap_unless(is_done, name)
    wait_until("\"" .. name .. "\"", function() return is_done() or sees(name) end)
    if is_done() then return end
    local fine, problem = pcall(tap, name)
    if not fine and not is_done() then error(problem, 0) end
end

function tap_twice(name) -- quicker than what he taps can leave
    tap(name)
    local touch = sees(name) and touch_of(name)
    if touch then tap_at(touch.x, touch.y) end
end

-- A story often goes on with a tap anywhere. A player taps what he has read.
local box, anywhere = "UIFormDialogs/#Box", "UIFormDialogs/#tapTrigger"
local function taker() return sees(anywhere) and anywhere or nil end
function story_waits() return sees(box) and touch_of(box, taker()).hindrance == "" end
function go_on_with_story()
    wait_until("the story", story_waits, 10)
    tap_for(box, taker)
end

-- Two taps on one spot of the map count as one when they are quicker than this, but in a battle each lands somebody.
local double_tap = 0.5
local is_double = function() return false end

function tap_map(what, find_place) -- It gives which object lay under the finger when it came, and when it went.
    wait_for_pictures()
    wait_for_reach(what, function() return hindrance_on_map(find_place().x, find_place().y) end)
    while state() ~= "Battle" and is_double() do coroutine.yield() end
    log_tap(what)
    local place = find_place()
    local object = object_at(place.x, place.y)
    tap_at(place.x, place.y)
    local taker = object_at(place.x, place.y)
    local is_over = deadline(double_tap)
    is_double = function() return not is_over() end
    if was_tap_lost(function() return hindrance_on_map(find_place().x, find_place().y) end) then
        return tap_map(what, find_place)
    end
    return object, taker
end

-- While the finger is down, a cannon's barrel may turn before the object, and takes the tap. He taps again.
function tap_object(id)
    use_object(id)
    local object, taker = tap_map("the object " .. id, function() return place_of_object(id) end)
    if object == id and taker ~= id and taker ~= 0 then tap_object(id) end
end
function tap_cell(x, y) tap_map("the cell " .. x .. ", " .. y, function() return place_of_cell(x, y) end) end

-- What stands there may still load, or something else takes the finger: it comes again until the element shows.
function try_for(name, what, act, seconds)
    for _ = 1, 10 do
        act()
        local is_late = deadline(seconds or 1)
        while not sees(name) and not is_late() do coroutine.yield() end
        if sees(name) then return end
    end
    give_up(what .. " does not open \"" .. name .. "\"")
end

function tap_cell_for(name, x, y)
    try_for(name, "the cell " .. x .. ", " .. y, function() tap_cell(x, y) end)
end
function tap_object_for(name, id) try_for(name, "the object " .. id, function() tap_object(id) end) end

local steps = 10

function drag(x1, y1, x2, y2)
    clear_view()
    press_at(x1, y1)
    for part = 1, steps do
        coroutine.yield()
        move_to(x1 + (x2 - x1) * part / steps, y1 + (y2 - y1) * part / steps)
    end
    for _ = 1, 3 do coroutine.yield() end -- A finger that has rested throws nothing.
    release_at(x2, y2)
    coroutine.yield()
end

function hold(x, y) -- until the game takes it for a long press
    press_at(x, y)
    for _ = 1, 30 do coroutine.yield() end
    release_at(x, y)
    coroutine.yield()
end

function look_at_cell(x, y)
    wait_for_pictures()
    local center = middle()
    local function within(offset, limit) return math.max(-limit, math.min(limit, offset)) end
    for _ = 1, 40 do
        local place = place_of_cell(x, y)
        local across, up = place.x - center.x, place.y - center.y
        if math.abs(across) < center.x / 4 and math.abs(up) < center.y / 4 then return end
        wait_for_reach("the map", function() return hindrance_on_map(center.x, center.y) end)
        drag(center.x, center.y, center.x - within(across, center.x / 2), center.y - within(up, center.y / 2))
        pass(0.5) -- The camera follows the finger with a delay, which is counted in our time.
        rest(0.05)
    end
    error("the camera does not reach the cell " .. x .. ", " .. y, 2)
end

-- The map is dragged until the object is near its middle, or no nearer.
function look_at_object(id)
    wait_for_pictures()
    local center, before, rests = middle(), nil, 0
    local function within(offset, limit) return math.max(-limit, math.min(limit, offset)) end
    for _ = 1, 40 do
        local place = place_of_object(id)
        local across, up = place.x - center.x, place.y - center.y
        rests = before and math.abs(before.x - place.x) + math.abs(before.y - place.y) < 2 and rests + 1 or 0
        if rests > 2 or math.abs(across) < center.x / 4 and math.abs(up) < center.y / 4 then return end
        before = place
        drag(center.x, center.y, center.x - within(across, center.x / 2), center.y - within(up, center.y / 2))
        pass(0.5)
        rest(0.05)
    end
end

function pinch(factor)
    clear_view()
    local center = middle()
    local gap = center.y / 4
    press_at(center.x - gap, center.y, 0)
    press_at(center.x + gap, center.y, 1)
    for part = 1, steps do
        coroutine.yield()
        gap = center.y / 4 * factor ^ (part / steps)
        move_to(center.x - gap, center.y, 0)
        move_to(center.x + gap, center.y, 1)
    end
    coroutine.yield()
    release_at(center.x - gap, center.y, 0)
    release_at(center.x + gap, center.y, 1)
    coroutine.yield()
end

function go_back() -- as a phone's back key does, and Escape
    reopen_window()
    wait_for_pictures()
    clear_view()
    press_back_key(true)
    coroutine.yield()
    press_back_key(false)
    coroutine.yield()
end

function strike(key) -- "W", "2" or "Enter"
    press_key(key, true)
    coroutine.yield()
    press_key(key, false)
    coroutine.yield()
end

function scroll(notches, name)
    clear_view()
    local place = name and place_of(name) or middle()
    turn_wheel(place.x, place.y, notches)
    coroutine.yield()
end

local function drag_until_near(name, x, y, list)
    local center = middle()
    for _ = 1, 30 do
        if sees(name) and hindrance(name) == "" then return end
        local from = list and place_of(list) or center
        drag(from.x, from.y, from.x + center.x * x, from.y + center.y * y)
        pass(0.5)
    end
    error("the list does not reach " .. name, 3)
end

-- They drag the list or the row in the middle of the screen until the element can be tapped.
function scroll_to(name) drag_until_near(name, 0, 0.3) end
function slide_to(name) drag_until_near(name, -0.4, 0) end

-- In a chat, what others have said since stands below.
function scroll_back_to(name, chat) drag_until_near(name, 0, 0.3, chat) end

-- The words of a journey; README.md explains them. A step that has to wait gives the frame back to the game.
local body

function journey(steps)
    body = coroutine.create(steps)
end

function step()
    move_world()
    local fine, problem = coroutine.resume(body)
    if not fine then
        tell_screen()
        pcall(picture, "failed")
        error(problem, 0)
    end
    return coroutine.status(body) ~= "dead"
end

-- It gives a function that is to be asked in each frame. A crowded machine draws few of them, so both our seconds and
-- those of the game must have gone by.
function deadline(limit)
    local till, frames = seconds() + limit, limit * 30
    return function()
        frames = frames - 1
        return frames < 0 and seconds() > till
    end
end

-- What came too late may be the fault of a crowded machine: `scripts/journeys` plays such a journey once more.
function give_up(problem) error("too late: " .. problem, 3) end

function wait_until(what, condition, limit)
    local is_late = deadline(limit or 90)
    while not condition() do
        if is_late() then give_up(what .. " did not come; the game is " .. state()) end
        if not close_while_waiting(what) then coroutine.yield() end
    end
end

function world(section, object, key) return read_world(section, tostring(object), tostring(key)) end

function object_of(class, after)
    for id = (after or 0) + 1, new_id() - 1 do
        if class_of(world("map", id, "code")) == class then
            use_object(id)
            return id
        end
    end
    error("the base has no object of the class " .. class, 2)
end

function pass(time)
    tell_server("/practice/clock", tostring(time))
    let_pass(time)
    while is_passing() do coroutine.yield() end
end

function rest(time) -- for other programs and for forms that fade: seconds of ours
    local is_over = deadline(time)
    while not is_over() do coroutine.yield() end
end

function wait_for_home() wait_until("the home base", is_home) end
function wait_for_map()
    wait_until("the map with all that it shows", function() return is_map_loaded() and not sees("UIFormPreloader") end)
    wait_until("the tool of the base", has_root_tool)
end
function wait_for_object(name) wait_until("\"" .. name .. "\"", function() return sees(name) end) end
function wait_until_sent() wait_until("the server's answer", is_sent, 300) end

-- The number of the map object, or 0 for what needs none.
function command(name, object, parameters)
    wait_for_pictures()
    if object then use_object(object) end
    local problem = run_command(name, object or 0, parameters or {})
    if problem ~= "" then error(name .. " is refused: " .. problem, 2) end
    coroutine.yield()
end

-- It gives the id of the new object. What has grown on the map by then has taken ids of its own.
function build(code, x, y)
    wait_for_pictures()
    local id = new_id()
    command("build", id, { code = code, x = x, y = y, new_id = id })
    return id
end

-- It lets the object's time pass. A base that is shown ends the work by itself.
function finish(id)
    local state = world("map", id, "state")
    pass(math.max(world("map", id, "at") - now(), 0) + 1)
    local is_due = state ~= 2 and world("map", id, "state") == state and world("map", id, "at") <= now()
    if is_due then command("on_finish", id) end
end

-- A new session, with its world. `meanwhile` happens as soon as the old one is left.
local function renew(begin, value, meanwhile)
    local before = session()
    for _, words in ipairs({ "Cancel while load particle", "Error while connecting Cancel", "Failed to connect",
                             "the channel is shut down" }) do
        announce(words) -- The old session logs what it was still doing.
    end
    begin(value)
    if meanwhile then meanwhile() end
    local frames = 0
    wait_until("a new session", function()
        local is_new = is_home() and has_root_tool() and session() ~= "" and session() ~= before
        frames = is_new and frames + 1 or 0
        return frames > 3 -- what differs in its rules would begin another one at once
    end)
end
function restart(meanwhile) renew(begin_restart, nil, meanwhile) end
-- After a pause of 40 seconds the game asks for its world anew.
function come_back_late() renew(function() leave() pass(40) come_back() end) end
function play_as(uid, meanwhile) renew(begin_as, uid, meanwhile) end
function open_link(link) renew(open, link) end
function speak(locale) renew(begin_in, locale) end

function expect(what, found, wanted)
    if found ~= wanted then error(what .. " is " .. tostring(found) .. " and not " .. tostring(wanted), 2) end
end

-- It gives the game a moment until that is so.
function expect_soon(what, find, wanted)
    local is_late = deadline(10)
    while find() ~= wanted do
        if is_late() then give_up(what .. " is " .. tostring(find()) .. " and not " .. tostring(wanted)) end
        coroutine.yield()
    end
end

function tell_and_wait(address, text)
    tell_server(address, text)
    wait_until("the server's consent", is_told)
end

-- The game logs each attempt that fails, and recovers.
function announce_bad_line()
    for _, words in ipairs({ "Error while sending", "Error sending queue", "Failed to send encrypted data",
                             "Error while connecting", "Failed to connect to", "the hub was disconnected",
                             "Result of decryption is null", "Error while creating connect",
                             "an error trying to connect", "Connecting has failed", "Error loading texture",
                             "Error in ImplicitConnect" }) do
        announce(words)
    end
end

function faults(list)
    announce_bad_line()
    tell_and_wait("/practice/faults", list)
end

function popups(list) tell_and_wait("/practice/popups", list) end

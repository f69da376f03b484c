-- situation: departure
-- The game stays open for days. He touches the screen often enough not to be asked whether he is still there.
-- cannot bear anything: the same must happen in each of his lives
is_interrupted = true
announce_bad_line()
wait_for_base()
tell_and_wait("/practice/calendar", "") -- The weeks go by, too.

local reload = "UIFormPopup/#Bottom"
local function is_calm()
    if sees(reload) then tap_unless(function() return not sees(reload) end, reload) end
    return is_home() and has_root_tool() and session() ~= "" and is_sent()
end

-- A new week brings new rules. The server reads them in our time, and must not seem to be lost.
local function wait_for_calm()
    for _ = 1, 60 do
        if is_calm() then return end
        coroutine.yield()
    end
    set_speed(1)
    wait_until("his base", is_calm)
    set_speed(20)
end

local hour, step = 3600, 200
local evening = now() + 229 * hour
set_longest_frame(step)
while now() < evening do
    for _ = 1, hour / step do
        let_pass(step)
        press_at(1, 1)
        coroutine.yield()
        release_at(1, 1)
        while is_passing() do coroutine.yield() end
        wait_for_calm()
    end
    command("reload_inbox") -- By it the server hears how late it is.
    if sees("UIFormMessageBox/#Yes") then tap("UIFormMessageBox/#Yes") end -- The trial of a land is over.
end

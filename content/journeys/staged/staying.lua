-- situation: departure
-- The game stays open for days. He touches the screen often enough not to be asked whether he is still there.
-- cannot bear anything: the same must happen in each of his lives
is_interrupted = true
announce_bad_line()
wait_for_base()
tell_and_wait("/practice/calendar", "") -- The weeks go by, too.
local hour, step = 3600, 200
local evening = now() + 229 * hour
local function is_calm() return is_home() and has_root_tool() and session() ~= "" and is_sent() end
set_longest_frame(step)
while now() < evening do
    for _ = 1, hour / step do
        let_pass(step)
        press_at(1, 1)
        coroutine.yield()
        release_at(1, 1)
        while is_passing() do coroutine.yield() end
        wait_until("his base", is_calm) -- A new week brings a new session.
    end
    command("reload_inbox") -- By it the server hears how late it is.
    if sees("UIFormMessageBox/#Yes") then tap("UIFormMessageBox/#Yes") end -- The trial of a land is over.
end

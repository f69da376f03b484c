-- situation: outpost
-- An order whose answer is still on its way outlives the editor of layouts.
local function ask_for_editor()
    open_layouts()
    tap("UIFormManageBase/#EditButton")
    wait_for_object("UIFormMessageBox/#Yes")
    settle()
end
ask_for_editor()
wait_until_sent()

local storage = object_of(30200)
local code = world("map", storage, "code")
faults('{"Late": 1}')
command("move", storage, { x = world("map", storage, "x"), y = world("map", storage, "y") })
rest(0.5)
command("upgrade", storage)
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormBaseEditor")
settle()
tap("UIFormBaseEditor/#Home")
settle()
if sees("UIFormMessageBox") then tap("UIFormMessageBox/#Yes") end
wait_for_map()
wait_until_sent()
finish(storage)
wait_until_sent()
expect("the storage", world("map", storage, "code"), code + 1)

-- A week begins with new rules, and an hour later the server calls everybody home. Who arranges his base may end that.
ask_for_editor()
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormBaseEditor")
settle()
tell_and_wait("/practice/calendar", "")
for _, seconds in ipairs({ "43260", "3660" }) do
    tell_and_wait("/practice/clock", seconds)
    rest(2)
end
expect("whether he still arranges his base", sees("UIFormBaseEditor"), true)

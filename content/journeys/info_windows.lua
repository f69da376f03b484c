-- situation: settled
-- The player reads what the deposits beside his base are good for, what the altar does, and what the levels of his
-- command center bring.
local function read(form)
    wait_for_object(form)
    wait_frames(70)
    picture(form .. "_filled")
    tap(form .. "/#Close")
    wait_until_closed(form)
end
wait_for_base()

look_at_cell(4, -40)
for _, deposit in ipairs({ { "Minerals", 12 }, { "Uranium", -3 } }) do
    settle()
    tap_cell(deposit[2], -42)
    wait_for_object("UIFormPopup/=" .. deposit[1])
    settle()
    go_back()
end

open_altar()
read("UIFormAltarInfo")
take_action(40100, "colonist_way")
read("UIFormCommandCenterProgressInfo")

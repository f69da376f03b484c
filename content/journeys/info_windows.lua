-- situation: settled
-- The player reads what the levels of his command center bring, and what the altar does.
local function read(form)
    wait_for_object(form)
    wait_frames(70)
    picture(form .. "_filled")
    tap(form .. "/#Close")
    wait_until_closed(form)
end
wait_for_base()

open_altar()
read("UIFormAltarInfo")
take_action(40100, "colonist_way")
read("UIFormCommandCenterProgressInfo")

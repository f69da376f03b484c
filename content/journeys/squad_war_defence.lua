-- situation: veteran
-- Before the war: the squad fills the war bases with defenders, and the player arranges his own.
-- cannot bear gifts: he dismisses one of them
local function choose(x, y, action)
    tap_cell_for("UIFormSelectedObject/=" .. action, x, y)
    settle()
    tap("UIFormSelectedObject/=" .. action)
end
wait_for_map()
local fights = now() + 30 * 60 -- They begin by then.
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMainMVVM")
pass(3)
choose(2, -13, "Ask for units")
wait_for_object("UIFormSelectedMemberInfo/#requestButton")
pass(1)
tap("UIFormSelectedMemberInfo/#requestButton")
wait_for_object("UIFormMessageInputYesNo/#ApplyButton")
pass(1)
tap("UIFormMessageInputYesNo/#ApplyButton")
local function inside() return text_of("UIFormSelectedMemberInfo/#unitsInsideText") end
wait_until("the squad has sent units", function() return inside() ~= "" and inside() ~= "Units inside: 0/35" end, 20)
settled_picture("war_request")
local before_dismissal = inside()
tap("UIFormSelectedMemberInfo/#RemoveButton")
-- He keeps his choice while the squad changes.
tell_and_wait("/practice/odd_news", "news/OnSquadChanged/nothing Absent")
settle()
tap("UIFormSelectedMemberInfo/#removeButton")
tap("UIFormMessageBox/#Yes")
wait_until("one of them has gone", function() return inside() ~= before_dismissal end, 20)
tap("UIFormSelectedMemberInfo/#Close")
settle()

choose(-8, -23, "Donate")
wait_for_object("UIFormSelectedMemberInfo/#donateButton")
settled_picture("war_donate")
tap("UIFormSelectedMemberInfo/#donateButton")
wait_for_object("UIFormDonateUnits")
tap("UIFormDonateUnits/#OrderButton")
wait_until_sent()
settled_picture("war_donate2")
tap("UIFormDonateUnits/#Close")
settle()
tap("UIFormSelectedMemberInfo/#Close")
settle()

choose(2, -13, "Edit base")
rearrange_war_base()
settled_picture("war_saved")

-- The fights begin while he arranges it again. He is told that it is too late.
-- Each answer brings the server's hour, which is there before his. In short steps he can't miss the beginning.
while now() < fights - 180 do pass(math.min(60, fights - 180 - now())) end
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMainMVVM")
pass(3)
choose(2, -13, "Edit base")
tap("UIFormManageBase/#EditButton")
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormBaseEditor/#SaveButton")
pass(fights - now())
tap("UIFormBaseEditor/#SaveButton")
wait_for_object("UIFormMessages/=Your war base cannot be changed now")
expect("whether he still has his work", sees("UIFormBaseEditor"), true)

-- situation: arrival
-- A commander who knows the game skips its start; the button stays when he thinks better of it.
wait_for_map()
local function answers(words)
    tap("UIFormSkipTutorial/#Skip")
    wait_for_object("UIFormMessageBox")
    settle()
    tap("UIFormMessageBox/=" .. words)
end
wait_for_object("UIFormDialogs/#message")
settle()
answers("No")
wait_frames(60)
answers("Yes")
wait_until("the end of the tutorial", function() return world("user", "tutor", "completed") == 1 end, 30)
wait_for_base()
expect("whether advisers still speak", sees("UIFormDialogs/#message"), false)

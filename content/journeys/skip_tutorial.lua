-- situation: arrival
-- A commander who knows the game skips its start; the button stays when he thinks better of it.
wait_for_map()
local function thinks()
    tap("UIFormSkipTutorial/#Skip")
    wait_for_object("UIFormMessageBox")
    settle()
end
local function answers(words)
    thinks()
    tap("UIFormMessageBox/=" .. words)
end
wait_for_object("UIFormDialogs/#message")
settle()
thinks()
go_back() -- That is an answer, too.
wait_until_closed("UIFormMessageBox")
wait_frames(60)
answers("No")
wait_frames(60)
answers("Yes")
wait_until("the end of the tutorial", function() return world("user", "tutor", "completed") == 1 end, 30)
wait_for_base()
expect("whether advisers still speak", sees("UIFormDialogs/#message"), false)

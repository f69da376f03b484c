-- situation: camp
-- Who can't pay for another name learns what he lacks, and finds the name that he has typed again.
-- cannot bear gifts: they would pay for it
-- cannot bear levels: they bring spice
-- cannot bear hurry: a finished center brings a level
wait_for_base()
local mine = object_of(30300)
command("upgrade", mine)
command("finish_now", mine) -- for the deduva that he needs
tap("UIFormSettingsButton/#Button")
wait_for_object("UIFormSettings")
settle()
tap("UIFormSettings/#Rename")
settle()
type_text("So")
wait_for_object("UIFormLoginInput/=3 to 15 letters, digits and spaces") -- The button is grey.
type_text("me!")
wait_for_object("UIFormLoginInput/=3 to 15 letters, digits and spaces") -- The sign is refused.
type_text("body ")
tap("UIFormLoginInput/#OkButton")
wait_for_object("UIFormMessageBox/#Yes")
settle()
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormMessageBox/=You lack 1 deduva")
settle()
go_back()
expect_soon("the name that he has typed", function() return texts_of("UIFormLoginInput/#InputBox") end, "|Somebody")
expect("whether he may go on", sees("UIFormLoginInput/#OkButton"), true)

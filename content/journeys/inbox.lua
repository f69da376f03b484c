-- situation: camp
-- The inbox's window: a message's button gives what it offers.
-- cannot bear letters: it counts its messages
wait_for_map()
expect("messages", messages(), 1) -- Nothing calls him that his Command Centre doesn't open.
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox")
pass(3)
tap("UIFormMVVMInbox/=Collect")
pass(3)
expect("messages that are left", messages(), 0)
wait_until_sent()

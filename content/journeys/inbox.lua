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

-- Each gift is announced: the second says the same and brings more, and he has taken the first when the third comes.
local banner = "UIFormMessages/#UINewItemNotification"
local function is_announced(goods)
    tell_and_wait("/practice/parcel", goods)
    command("reload_inbox", 0, {})
    wait_for_object(banner)
    wait_until_closed(banner)
end
tap("UIFormMVVMInbox/#Close")
is_announced("minerals 10")
is_announced("minerals 20")
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox")
for left = 1, 0, -1 do
    pass(3)
    tap("UIFormMVVMInbox/=Collect")
    wait_until("it is taken", function() return messages() == left end, 10)
end
wait_until_sent()
tap("UIFormMVVMInbox/#Close")
is_announced("minerals 10")

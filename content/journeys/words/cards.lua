-- Steps for info and upgrade cards.

card = "UIFormInfoAndUpgrade"

function wait_frames(count) for _ = 1, count do coroutine.yield() end end

function read_card(name)
    wait_for_object(card)
    wait_frames(20) -- The model comes after the card.
    picture(name)
    coroutine.yield()
end

-- The object stays selected, and its bar comes back.
function close_card()
    tap(card .. "/#Close")
    wait_until_closed(card)
    wait_frames(10)
end

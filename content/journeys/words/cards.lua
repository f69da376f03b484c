-- Steps for info and upgrade cards.

card = "UIFormInfoAndUpgrade"

function read_card(name)
    wait_for_object(card)
    pass(1.5) -- The model comes after the card.
    picture(name)
end

-- The object stays selected, and its bar comes back.
function close_card()
    tap(card .. "/#Close")
    wait_until_closed(card)
    pass(1)
end

-- Steps for the screens of the army.

function has(resource) return world("user", "resources", resource) end

function wait_until_closed(name) wait_until(name .. " has gone", function() return not sees(name) end, 10) end

function join_first_squad() -- of those in the list
    tap("UIFormSearchJoinCreateSquad/=View squad")
    wait_for_object("UIFormSquadInfo/#JoinButton")
    settle()
    tap("UIFormSquadInfo/#JoinButton")
    wait_for_object("UIFormMessageBox/=Yes")
    settle()
    tap("UIFormMessageBox/=Yes")
end

function agree() -- to what he is asked
    wait_for_object("UIFormMessageBox/#Yes")
    settle()
    tap("UIFormMessageBox/#Yes")
    wait_until_closed("UIFormMessageBox")
    settle()
end

function wait_for_base()
    wait_for_map()
    pass(3)
    wait_until_sent()
end

-- It selects a building, the first of the class unless one is named, and presses a button of its bar.
function take_action(class, action, id)
    id = id or object_of(class)
    look_at_cell(world("map", id, "x"), world("map", id, "y"))
    for _ = 1, 3 do -- A bubble or a hero in front of the building may take the first tap.
        if sees(class .. "_" .. action) then break end
        tap_object(id)
        local is_late = deadline(2)
        while not sees(class .. "_" .. action) and not is_late() do coroutine.yield() end
    end
    settle(10) -- The buttons of the bar come one after the other.
    tap(class .. "_" .. action)
    open_again_by(function() take_action(class, action, id) end) -- Some windows end the selection.
    return id
end

function open_layouts() -- of the outpost
    wait_for_map()
    settle(50)
    tap_object(object_of(30100)) -- Its bubble would take the next tap.
    tap_object(object_of(30300))
    settle()
    take_action(40100, "edit_base")
    wait_for_object("UIFormManageBase/#EditButton")
    settle()
end

-- Behind the button "Edit base" on the map of a war. His own base stays as it is.
function rearrange_war_base()
    wait_for_object("UIFormManageBase")
    settled_picture("war_layouts")
    local tower = object_of(10100)
    local before = world("map", tower, "x")
    tap("UIFormManageBase/#EditButton")
    settle()
    tap("UIFormMessageBox/#Yes")
    wait_for_object("UIFormBaseEditor")
    settle()
    tap("UIFormBaseEditor/#EraseModeButton")
    settle(30)
    tap_object(tower)
    settled_picture("war_erased")
    tap("UIEditBaseItemWidget(Clone)")
    settle()
    tap_cell(13, 13)
    settled_picture("war_placing")
    tap("10100_accept")
    tap("UIFormBaseEditor/#SaveButton")
    wait_until("the home is as it was", function()
        return not sees("UIFormBaseEditor") and world("map", tower, "x") == before
    end, 20)
    wait_for_map()
end

function look(form, name)
    wait_for_object(form)
    for _ = 1, 8 do coroutine.yield() end -- A form fades in by frames, however slow they are.
    rest(0.3)
    picture(name)
end

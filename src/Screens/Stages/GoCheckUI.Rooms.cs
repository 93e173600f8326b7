using Varno.Game.Rooms;
using Varno.Game.Weapons;
using Varno.Screens.Rooms;

namespace Varno.Screens.Stages;

/// <summary>The choice before a friendly fight: the player opens a room, or finds the one of a friend.</summary>
public sealed partial class GoCheckUI
{
    [Bound] private SceneObject friendBattleNewRoot = null!, powerRow = null!;

    public void FriendBattleMode()
    {
        friendBattleNewRoot.IsOn = true;
        btnGo.SceneObject.IsOn = powerRow.IsOn = false;
        // The list gets the room.
        RectTransform list = scrollRect.SceneObject.Rect!;
        list.OffsetMin = list.OffsetMin with { Y = powerRow.Rect!.OffsetMin.Y };
    }

    /// <summary>Whoever has no room for prizes fights nobody.</summary>
    private static bool HasSpace => !VarnoBattleServerManager.Instance.CheckCardCountMax() && !EquipHelper.Instance.ShowEquipmentLimitReachedDialog();

    public void OnCreateRoomBtn()
    {
        if (HasSpace) UI.Open(FriendPVPCreateRoom.Id, dialog => dialog.Setup(_stage));
    }

    public void OnJoinRoomBtn()
    {
        if (HasSpace) UI.Open(FriendBattleUI.Id, dialog => dialog.Setup(_stage));
    }

    public void OnListRoomBtn()
    {
        if (HasSpace) UI.Open(FriendPVPSelectRoom.Id, rooms => rooms.Setup(_stage));
    }
}

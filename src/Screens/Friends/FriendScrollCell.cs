using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>Somebody in the lists of the friend screen, with what can be done there.</summary>
public sealed class FriendScrollCell : Component, ILoopCell
{
    [Bound] private PlayerRow row = null!;
    [Bound] private SceneObject NewChatFlagObject = null!;

    private FriendMainUI? _page;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    public void ScrollCellIndex(int p_idx)
    {
        _page ??= SceneObject.GetAbove<FriendMainUI>(includeOff: true)!;
        if (_page.Shown.ElementAtOrDefault(p_idx) is not { } person) return;
        string id = person.Id;
        row.Setup(PlayerSummary.Of(id), person.Busy, () => UI.Open(CommonSubMenuUI.Id, menu => menu.Setup(id, row.PortraitPlace)));
        NewChatFlagObject.IsOn = false;
        switch (_page.CurrentType)
        {
            case FriendMainUI.Page.Search:
                row.SetButton(1, "SOCIAL_ASK", () => FriendInviteUI.Open(id));
                break;
            case FriendMainUI.Page.Requests:
                string words = person.Words;
                VarnoDataReader.Instance.BlurChatMessage(ref words);
                row.Say(words);
                row.SetButton(1, "SOCIAL_REFUSE", () => Refuse(id));
                row.SetButton(2, "SOCIAL_ACCEPT", () => _page.Accept([id], "ADD_FRIEND_MAX"));
                break;
            case FriendMainUI.Page.Blocked:
                row.SetButton(1, "SOCIAL_UNBLOCK", () => Unblock(id));
                break;
            default:
                if (Friends.IsFriend(id)) row.SetButton(1, "SOCIAL_GIVE_AP", Community.EnergyGiven.Contains(id) ? null : () => Friends.SendEnergy([id]));
                if (Save.Setting.Community) row.SetButton(2, "SOCIAL_CHAT", () => Chat(id));
                NewChatFlagObject.IsOn = Community.OnGetFriendChatIconFlag(id);
                break;
        }
    }

    private static void Refuse(string id)
    {
        VarnoUIBase.PlayUISE(SystemSE.CANCEL);
        Friends.Refuse([id]);
    }

    private static void Unblock(string id) =>
        UI.Open(CommonUI.Id, box => box.SetupQuestion("REMOVE_BLACK_LIST_CONFIRM", () => Friends.Unblock(id), null, Player.NameOf(PlayerSummary.Of(id).m_Name)));

    private static void Chat(string id) => UI.Open(FriendScreens.Chat, chat => chat.Setup(id, Player.NameOf(PlayerSummary.Of(id).m_Name)));
}

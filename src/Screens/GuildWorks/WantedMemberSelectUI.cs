using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>Chooses who goes on an errand, in order: own heroes, or one that a friend lends.</summary>
public sealed class WantedMemberSelectUI : VarnoUIBase
{
    public static readonly ScreenId<WantedMemberSelectUI> Id = new("UI_WantedMemberSelect");

    private const int Columns = 5;

    [Bound] private Text textTitle = null!;
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private WantedMemberSelectCellHelper _scrollCell = null!;
    [Bound] private SceneObject emptyNote = null!;

    private Action<List<WantedMemberInfo>> _confirmed = null!;

    internal List<WantedMemberInfo> Candidates { get; private set; } = [];
    internal List<WantedMemberInfo> SelectedCharacterListCache { get; private set; } = [];
    internal int MemberSelectLimit { get; private set; }

    public void Setup(string titleKey, List<WantedMemberInfo> candidates, List<WantedMemberInfo> selected, int limit, Action<List<WantedMemberInfo>> confirmed)
    {
        (textTitle.Key, Candidates, SelectedCharacterListCache, MemberSelectLimit, _confirmed) = (titleKey, candidates, selected, limit, confirmed);
        emptyNote.IsOn = candidates.Count == 0;
        _scrollRect.Fill(_scrollCell.SceneObject, Columns, candidates.Count);
    }

    internal int PlaceOf(WantedMemberInfo member) => SelectedCharacterListCache.FindIndex(m => m.CharacterInfo.CharacterID == member.CharacterInfo.CharacterID && m.PlayerHUD?.m_PlayerId == member.PlayerHUD?.m_PlayerId);

    internal void Toggle(WantedMemberInfo member)
    {
        int place = PlaceOf(member);
        if (place >= 0) SelectedCharacterListCache.RemoveAt(place);
        else SelectedCharacterListCache.Add(member);
        _scrollRect.Refresh();
    }

    public void OnClickConfirmButton()
    {
        _confirmed(SelectedCharacterListCache);
        OnClickCloseBtn();
    }
}

/// <summary>A hero who could go, with his place in the crew.</summary>
public sealed class WantedMemberSelectCellHelper : ScrollIndexCallback
{
    [Bound] private CommonIconWanted icon = null!;
    [Bound] private PlayerIconBase _playerIcon = null!;

    public override void ScrollCellIndex(int idx)
    {
        var window = SceneObject.GetAbove<WantedMemberSelectUI>()!;
        WantedMemberInfo member = window.Candidates[idx];
        bool isHelping = member.PlayerHUD is { } friend && WantedSystem.Instance.HelpingFriends.Contains(friend.m_PlayerId);
        int place = window.PlaceOf(member);
        bool isFree = !isHelping && (place >= 0 || window.SelectedCharacterListCache.Count < window.MemberSelectLimit);
        icon.Setup(member.CharacterInfo, !isFree, place, isHelping, idx, (_, _) => window.Toggle(member));
        _playerIcon.Show(member.PlayerHUD is not null);
        if (member.PlayerHUD is { } lender) _playerIcon.Setup(lender.m_IconNumber, false);
    }
}

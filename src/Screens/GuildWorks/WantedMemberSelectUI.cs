using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Screens.Friends;

namespace Varno.Screens.GuildWorks;

/// <summary>Chooses who goes on an errand, in order: own heroes, or one that a friend lends.</summary>
public sealed class WantedMemberSelectUI : VarnoUIBase, ISortedPage
{
    public static readonly ScreenId<WantedMemberSelectUI> Id = new("UI_WantedMemberSelect");

    [Bound] private Text textTitle = null!;
    [Bound] private CollectionTools tools = null!;
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private WantedMemberSelectCellHelper _scrollCell = null!;
    [Bound] private SceneObject emptyNote = null!;

    private Action<List<WantedMemberInfo>> _confirmed = null!;

    private static WantedSystem Wanted => WantedSystem.Instance;

    internal List<WantedMemberInfo> Candidates { get; private set; } = [];
    internal List<WantedMemberInfo> SelectedCharacterListCache { get; private set; } = [];
    internal int MemberSelectLimit { get; private set; }

    public void Setup(string titleKey, List<WantedMemberInfo> candidates, List<WantedMemberInfo> selected, int limit, Action<List<WantedMemberInfo>> confirmed)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        (textTitle.Key, Candidates, SelectedCharacterListCache, MemberSelectLimit, _confirmed) = (titleKey, candidates, selected, limit, confirmed);
        emptyNote.IsOn = candidates.Count == 0;
        Sort();
        // Nobody is chosen yet: arrows begin with whom, not with the golden button.
        if (selected.Count == 0) LedTo = _scrollRect.SceneObject.GetBelow<Toggle>();
    }

    private void Sort()
    {
        Candidates = Wanted.Sort(Candidates);
        _scrollRect.Fill(_scrollCell.SceneObject, Candidates.Count);
        ShowTools();
    }

    private void ShowTools() => tools.Show($"{SelectedCharacterListCache.Count}/{MemberSelectLimit}", Wanted.SortType == CharacterHelper.SortType.STAR ? "SORT_STAR" : "SORT_RARITY", Wanted.IsSortDescend);

    /// <summary>There are only two orders, so nobody is asked.</summary>
    public void OnClickSortBtn()
    {
        Wanted.SortType = Wanted.SortType == CharacterHelper.SortType.STAR ? CharacterHelper.SortType.RARITY : CharacterHelper.SortType.STAR;
        Sort();
    }

    public void Turn()
    {
        Wanted.IsSortDescend = !Wanted.IsSortDescend;
        Sort();
    }

    internal int PlaceOf(WantedMemberInfo member) => SelectedCharacterListCache.FindIndex(m => m.CharacterInfo.CharacterID == member.CharacterInfo.CharacterID && m.PlayerHUD?.m_PlayerId == member.PlayerHUD?.m_PlayerId);

    internal void Toggle(WantedMemberInfo member)
    {
        int place = PlaceOf(member);
        if (place >= 0) SelectedCharacterListCache.RemoveAt(place);
        else SelectedCharacterListCache.Add(member);
        _scrollRect.Refresh();
        ShowTools();
    }

    public void OnClickConfirmButton()
    {
        _confirmed(SelectedCharacterListCache);
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
    }
}

/// <summary>A hero who could go, with his place in the crew.</summary>
public sealed class WantedMemberSelectCellHelper : ScrollIndexCallback
{
    [Bound] private CommonIconWanted icon = null!;
    [Bound] private PlayerIconBase _playerIcon = null!;
    /// <summary>Lies over whoever can't go, and says why.</summary>
    [Bound] private SceneObject refusal = null!;

    private string _why = "";

    public override void ScrollCellIndex(int idx)
    {
        var window = SceneObject.GetAbove<WantedMemberSelectUI>()!;
        WantedMemberInfo member = window.Candidates[idx];
        bool isOut = member.PlayerHUD is { } friend ? WantedSystem.Instance.HelpingFriends.Contains(friend.m_PlayerId) : WantedSystem.Instance.DepartedCharacterCacheList.Contains(member.CharacterInfo.CharacterID);
        int place = window.PlaceOf(member);
        bool isFree = !isOut && (place >= 0 || window.SelectedCharacterListCache.Count < window.MemberSelectLimit);
        refusal.IsOn = !isFree;
        _why = !isOut ? "GUILD_WANTED_WARN_5" : member.PlayerHUD is null ? "GUILD_WANTED_WARN_6" : "GUILD_WANTED_WARN_7";
        icon.Setup(member.CharacterInfo, !isFree, place, isOut, idx, (_, _) => window.Toggle(member));
        _playerIcon.Show(member.PlayerHUD is not null);
        if (member.PlayerHUD is { } lender) _playerIcon.Setup(lender.m_IconNumber, () => UI.Open(CommonPlayerInfoMiniUI.Id, info => info.Setup(lender.m_PlayerId, _playerIcon.Transform.Position)));
    }

    public void OnClickRefused() => CommonUIHelper.ShowCommonTipUI(_why);
}

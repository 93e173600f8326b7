using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Screens.Guild;
using Varno.Screens.Heroes;

namespace Varno.Screens.Profile;

/// <summary>The rankings: the boards at the left, the places of one board, and whoever holds the chosen place.</summary>
public sealed class RankingMainUI : VarnoUIBase, IRankingScreen
{
    private const int Visible = 5, FirstWeapon = 1;
    /// <summary>What the list leaves free below it, alone and above the player's own place.</summary>
    private const float Foot = 24, OwnFoot = 154;

    [Bound] private RectTransform storageRoot = null!;
    /// <summary>Everybody, or friends.</summary>
    [Bound] private Toggle[] who = [];
    /// <summary>The first places, or those around the player.</summary>
    [Bound] private Toggle[] where = [];
    /// <summary>Both of them; boards of guilds have neither.</summary>
    [Bound] private SceneObject[] choices = [];
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private RankingScrollCell cell = null!;
    [Bound] private RankingRow ownRow = null!;
    [Bound] private Text BoardMessage = null!, TargetRank = null!, TargetName = null!, textInfo = null!;
    [Bound] private ModelFigure tModeImg = null!;
    [Bound] private ModelRotateDrag objDrag = null!;
    [Bound] private SceneObject emptyNote = null!, target = null!;
    [Bound] private Image rankPlate = null!;

    private Action? _reload;
    /// <summary>The board on show, if it is one that changes by itself.</summary>
    private RankType? _renewed;
    private RankingBoard _board = RankingBoard.Empty;
    private int _asked;
    /// <summary>What the board on show was asked for.</summary>
    private bool _isAmongFriends, _isAroundPlayer;

    private static string Self => GameServerService.Instance.PlayerIdentify;

    private RankingPlace? _chosen;

    internal string CurrentTouchPlayerID => _chosen?.Player.m_PlayerId ?? "";
    internal IReadOnlyList<RankingPlace> Places => _board.Places;

    private bool IsAmongFriends => who[1].IsOn;
    private bool IsAroundPlayer => where[1].IsOn;

    protected override void OnCreated()
    {
        base.OnCreated();
        tModeImg.Turner = objDrag;
        // Until the first board comes nobody stands there, and no row is empty.
        target.IsOn = ownRow.SceneObject.IsOn = false;
    }

    /// <param name="eventId">The season or event whose board opens; 0 for the board of power.</param>
    public void Setup(int eventId)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        BuildMenu(eventId);
        VarnoCommunityManager.Instance.UpdateRankingInfo();
    }

    protected override void OnEnabled()
    {
        RankingHelper.Instance.Renewed += Renew;
        this.Hear(EventManager.ID.BACK_TO_HOMETOP, OnBackToHometop);
    }

    protected override void OnDisabled() => RankingHelper.Instance.Renewed -= Renew;

    /// <summary>Places may change while the player looks at them.</summary>
    private void Renew()
    {
        if (_renewed is { } type) RankingBoards.Load(type, IsAmongFriends, IsAroundPlayer, Keep);
    }

    /// <summary>Brings the board up to date; what was chosen stays so, and the list where it is.</summary>
    private void Keep(RankingBoard board)
    {
        if (Places.Count == 0)
        {
            Show(board);
            return;
        }
        _board = board;
        if (Places.Append(board.Own).FirstOrDefault(place => place?.Player.m_PlayerId == CurrentTouchPlayerID) is { } chosen) ShowRank(chosen);
        _scrollRect.Total = Places.Count;
        _scrollRect.Refresh();
        ShowOwn();
    }

    /// <summary>Friends have boards of their own, but not of seasons and events.</summary>
    private void BuildMenu(int eventId)
    {
        List<StorageInfo> groups = [Group("RANKING_PERSONAL", "hero",
            Personal("RANKING_PERSONAL_TOTALPOWER", RankType.TopPower), Personal("RANKING_PERSONAL_LEVEL", RankType.TopLevel),
            Personal("RANKING_PERSONAL_WEAPON", RankType.TopWeapon), Personal("RANKING_PERSONAL_ACHIEVEMENT", RankType.TopTrophy))];
        (int group, int sub) = (0, 0);
        if (!IsAmongFriends)
        {
            AddEvents("RANKING_PVP", "blade", RankingBoards.Seasons);
            AddEvents("HOMETOP_EVENT", "time", RankingBoards.Events);
        }
        for (int i = storageRoot.ChildCount - 1; i >= 0; i--) Remove(storageRoot.Child(i).SceneObject);
        StorageGenerator.Load("StorageComp00", groups, group, sub, storageRoot);

        void AddEvents(string key, string icon, List<EVENT_TABLE> events)
        {
            if (events.Count == 0) return;
            int at = events.FindIndex(e => e.n_ID == eventId);
            if (at >= 0) (group, sub) = (groups.Count, at);
            groups.Add(Group(key, icon, [.. events.Select(e => new StorageInfo(e.w_NAME, ClickCb: _ => Load(null, () => LoadEvent(e))))]));
        }

        StorageInfo Personal(string key, RankType type) => new(key, ClickCb: _ => Load(type, () => RankingBoards.Load(type, IsAmongFriends, IsAroundPlayer, Take())));
        static StorageInfo Group(string key, string icon, params StorageInfo[] below)
        {
            var entry = new StorageInfo(key, SubCount: below.Length) { Icon = icon };
            below.CopyTo(entry.Sub, 0);
            return entry;
        }
    }

    private void LoadEvent(EVENT_TABLE what)
    {
        if (RankingBoards.IsSiege(what)) RankingBoards.LoadGuilds(what, Take());
        else RankingBoards.Load(what, IsAroundPlayer, Take());
    }

    private void Load(RankType? renewed, Action reload)
    {
        (_renewed, _reload, _isAmongFriends) = (renewed, reload, IsAmongFriends);
        reload();
    }

    /// <summary>Of several boards that are on their way the last one counts.</summary>
    private Action<RankingBoard> Take()
    {
        int asked = ++_asked;
        _isAroundPlayer = IsAroundPlayer;
        return board =>
        {
            if (Exists(this) && asked == _asked) Show(board);
        };
    }

    private void Show(RankingBoard board)
    {
        _board = board;
        BoardMessage.Key = board.Tip;
        emptyNote.IsOn = Places.Count == 0;
        foreach (SceneObject choice in choices) choice.IsOn = !board.IsOfGuilds;
        int own = board.Places.FindIndex(p => p.IsOwn), chosen = IsAroundPlayer ? Math.Max(own, 0) : 0;
        // Of guilds the player sees the own one first, wherever it stands.
        RankingPlace? first = board.IsOfGuilds ? board.Own : Places.ElementAtOrDefault(chosen);
        target.IsOn = first is not null;
        if (first is not null) Select(first);
        _scrollRect.Fill(cell.SceneObject, Places.Count);
        if (IsAroundPlayer && chosen > Visible / 2) _scrollRect.Refill(chosen - Visible / 2);
        ShowOwn();
        // Each place also shows the player's guild, as soon as that is known.
        GuildSystem.Instance.RefreshCommunityPlayerGuildInfoCache([.. Places.Select(p => p.Player.m_PlayerId).Append(Self).Distinct()], () =>
        {
            if (!Exists(this)) return;
            _scrollRect.Refresh();
            ShowOwn();
        }, isChargeMode: true);
    }

    private void ShowOwn()
    {
        // A short board, and the one around the player, shows him among the others already.
        ownRow.SceneObject.IsOn = _board.Own is not null && !((Places.Count <= Visible || _isAroundPlayer) && Places.Any(p => p.IsOwn));
        RectTransform list = _scrollRect.SceneObject.Rect!;
        list.OffsetMin = list.OffsetMin with { Y = ownRow.SceneObject.IsOn ? OwnFoot : Foot };
        if (_board.Own is { } own) own.Show(ownRow, CurrentTouchPlayerID, () => Choose(own));
    }

    internal void Choose(RankingPlace place)
    {
        PlayUISE(SystemSE.PICK);
        target.IsOn = true;
        Select(place);
        _scrollRect.Refresh();
        ShowOwn();
    }

    private void Select(RankingPlace place)
    {
        SocketPlayerHUD player = place.Player;
        ShowRank(place);
        TargetName.Value = place.Guild?.GuildName ?? Player.NameOf(player.m_Name);
        textInfo.Key = place.Guild is null ? "PROFILE_TITLE" : "GUILD_HALL_LIST";
        WEAPON_TABLE? held = Tables.GetWeaponTable(place.Weapon > 0 ? place.Weapon : player.m_MainWeaponID);
        tModeImg.Show(Tables.GetCharacterTable(player.m_StandbyCharID) is null ? 1 : player.m_StandbyCharID, held is { n_ENABLE_FLAG: not 0 } ? held.n_ID : FirstWeapon,
            player.m_StandbyCharSkin > 0 ? player.m_StandbyCharSkin : ModelFigure.Plain);
    }

    private void ShowRank(RankingPlace place)
    {
        _chosen = place;
        rankPlate.Show(place.Rank > 0);
        rankPlate.Color = ownRow.MedalOf(place.Rank);
        TargetRank.Value = RankingRow.RankText(place.Rank);
    }

    // Both ends of a change tell of it, and one of them comes first: what counts is how they stand then.
    public void OnSelectTopInfo()
    {
        if (_reload is null || IsAmongFriends == _isAmongFriends) return;
        PlayUISE(SystemSE.TURN);
        BuildMenu(0);
    }

    public void OnSelectCurrentInfo()
    {
        if (_reload is null || IsAroundPlayer == _isAroundPlayer) return;
        PlayUISE(SystemSE.SELECT);
        _reload();
    }

    public void OnClickShowInfoBtn()
    {
        if (_chosen?.Guild is { } guild) UI.Open(GuildMemberListUI.Id, members => members.Setup(guild.GuildID));
        else if (CurrentTouchPlayerID.Length > 0) UI.Open(FriendScreens.Profile, profile => profile.Setup(CurrentTouchPlayerID));
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        tModeImg.SetActive(enable);
    }
}

/// <summary>One place of the board.</summary>
public sealed class RankingScrollCell : ScrollIndexCallback
{
    [Bound] private RankingRow row = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<RankingMainUI>() is { } screen && screen.Places.ElementAtOrDefault(idx) is { } place)
            place.Show(row, screen.CurrentTouchPlayerID, () => screen.Choose(place));
    }
}

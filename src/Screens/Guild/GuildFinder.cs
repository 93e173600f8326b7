using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Finds guilds: all of them, or those with a certain name, page by page.</summary>
public sealed class GuildFinder : Component, IGuildList
{
    private const int PageLength = 20, CoolDown = 5;

    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildCell _scrollCell = null!;
    [Bound] private SceneObject _emptyHint = null!;
    [Bound] private Text _textPage = null!;
    [Bound] private Button _btnPrevPage = null!, _btnNextPage = null!, _buttonSearch = null!, _buttonRefresh = null!;
    [Bound] private Text _textSearchCD = null!, _textRefreshCD = null!;
    [Bound] private InputField _inputSearch = null!;

    private string _inputSearchString = "";
    private int _power;
    private Action<GuildRow, NetGuildInfo>? _offer;
    private Action? _ask;

    private static GuildSystem Guild => GuildSystem.Instance;
    private static int Pages => (Guild.SearchGuildListCount + PageLength - 1) / PageLength;

    /// <summary>From 1 on.</summary>
    public int CurrentPage { get; private set; } = 1;

    protected override void OnEnabled() => this.Hear(Guild.OnSearchGuildEvent, OnSearchGuildEvent);

    protected override void OnDisabled()
    {
        Guild.SearchGuildListCache.Clear();
    }

    /// <param name="power">The strength with which the player looks for a guild.</param>
    /// <param name="offer">Says what can be done with a guild.</param>
    /// <param name="ask">Asks anew for what the rows need to know besides.</param>
    public void Setup(int power, Action<GuildRow, NetGuildInfo>? offer, Action? ask = null)
    {
        (_power, _offer, _ask) = (power, offer, ask);
        _textSearchCD.Show(false);
        _textRefreshCD.Show(false);
        ClearSearchGuildList();
    }

    /// <summary>Asks for the guilds after those that have come.</summary>
    public void SearchGuild() => Guild.ReqSearchGuild(_inputSearchString, Guild.SearchGuildListCache.Count, _power);

    /// <summary>Nothing is said of an empty list before the server has answered.</summary>
    private void ClearSearchGuildList()
    {
        CurrentPage = 1;
        _emptyHint.IsOn = false;
        Guild.SearchGuildListCount = 0;
        Guild.SearchGuildListCache.Clear();
        _scrollRect.Clear();
        RefreshPageButtonState();
    }

    private void OnSearchGuildEvent(Code _) => RefreshPage();

    private void RefreshPage()
    {
        RefreshPageButtonState();
        int found = Guild.SearchGuildListCache.Count;
        _emptyHint.IsOn = found == 0;
        _scrollRect.Fill(_scrollCell.SceneObject, Math.Clamp(found - PageLength * (CurrentPage - 1), 0, PageLength));
    }

    /// <summary>Draws the rows again, where the player left them.</summary>
    public void RefreshRows() => _scrollRect.Refresh();

    private void RefreshPageButtonState()
    {
        (_btnPrevPage.Interactable, _btnNextPage.Interactable) = (CurrentPage > 1, CurrentPage < Pages);
        _textPage.Value = Pages < 1 ? "0/0" : $"{CurrentPage}/{Pages}";
    }

    void IGuildList.Show(GuildRow row, int index)
    {
        if (Guild.SearchGuildListCache.ElementAtOrDefault(index + PageLength * (CurrentPage - 1)) is not { } guild) return;
        row.Setup(guild);
        _offer?.Invoke(row, guild);
    }

    public void OnClickPrevPageBtn()
    {
        if (CurrentPage <= 1) return;
        CurrentPage--;
        RefreshPage();
    }

    public void OnClickNextPageBtn()
    {
        if (CurrentPage >= Pages) return;
        CurrentPage++;
        int found = Guild.SearchGuildListCache.Count;
        if (found < Guild.SearchGuildListCount && found < PageLength * CurrentPage)
        {
            RefreshPageButtonState();
            SearchGuild();
        }
        else RefreshPage();
    }

    public void OnClickSearchBtn()
    {
        _inputSearchString = _inputSearch.Value.Trim();
        OnClickRefreshBtn();
    }

    public void OnClickRefreshBtn()
    {
        if (!_buttonRefresh.Interactable) return;
        ClearSearchGuildList();
        StartRoutine(CoolDownButtons());
        SearchGuild();
        _ask?.Invoke();
    }

    private IEnumerator<Wait?> CoolDownButtons()
    {
        Rest(true);
        for (int left = CoolDown; left > 0; left--)
        {
            _textSearchCD.Value = _textRefreshCD.Value = Countdown.Of(left);
            yield return Wait.Seconds(1);
        }
        Rest(false);

        void Rest(bool on)
        {
            _buttonSearch.Interactable = _buttonRefresh.Interactable = !on;
            _textSearchCD.Show(on);
            _textRefreshCD.Show(on);
        }
    }
}

/// <summary>For members who are curious about other guilds.</summary>
public sealed class GuildSearchUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_GuildSearch");

    [Bound] private GuildFinder finder = null!;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        finder.Setup(0, null);
        finder.SearchGuild();
    }
}

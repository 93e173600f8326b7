using Varno.Game.Guild;

namespace Varno.Game.Friends;

/// <summary>The top of an event's ranking within another page: the first place stays in view, the others pass by. A click opens the whole ranking.</summary>
public sealed class RankPanelMini : Component
{
    /// <summary>In seconds.</summary>
    private const float Pause = 4, Slide = 1;
    private const int Least = 3;

    /// <summary>How far one place passes.</summary>
    [TemplateField] public float Distance = 300;
    /// <summary>The first place, the one in view, and the one that comes next.</summary>
    [Bound] private RankPanelMiniUnit[] m_rankNameGroupArray = [];
    [Bound] private RectTransform m_scrollGroup = null!;

    private readonly List<EventRankingInfo> _places = [];
    private Vector2 _rest;
    private int _event, _next;

    protected override void OnCreated() => _rest = m_scrollGroup.AnchoredPosition;

    /// <summary>Places that nobody holds yet are shown as free.</summary>
    public void Setup(List<EventRankingInfo> places, int eventID)
    {
        _event = eventID;
        _places.Clear();
        _places.AddRange(places);
        while (_places.Count < Least) _places.Add(new() { Ranking = _places.Count + 1 });
        Begin();
        GuildSystem.Instance.RenewHUD([.. places.Select(p => p.PlayerID)], () =>
        {
            if (Exists(this)) ShowPlaces();
        });
    }

    private void Begin()
    {
        _next = 2;
        ShowPlaces();
        CancelCalls(nameof(PassBy));
        CallLater(nameof(PassBy), Pause, Pause);
    }

    private void ShowPlaces()
    {
        m_rankNameGroupArray[0].Show(_places[0]);
        m_rankNameGroupArray[1].Show(_places[_next - 1]);
        m_rankNameGroupArray[2].Show(_places[Following]);
    }

    /// <summary>After the last place comes the second again.</summary>
    private int Following => _next < _places.Count ? _next : 1;

    public void PassBy() => Tweens.Value(this, 0f, 1f, Slide, part => m_scrollGroup.AnchoredPosition = _rest - new Vector2(part * Distance, 0)).With(Ease.CubicOut).OnComplete(() =>
    {
        _next = Following + 1;
        m_scrollGroup.AnchoredPosition = _rest;
        ShowPlaces();
    });

    protected override void OnDisabled()
    {
        Tweens.CancelOwner(this);
        m_scrollGroup.AnchoredPosition = _rest;
    }

    protected override void OnEnabled()
    {
        if (_places.Count > 0) Begin();
    }

    public void OnClickRankingBtn()
    {
        if (_event != 0 && VarnoCommunityManager.Instance.RankingUIFlag) UI.Open(FriendScreens.Rankings, rankings => rankings.Setup(_event));
    }
}

/// <summary>One place: medal or number, portrait and name.</summary>
public sealed class RankPanelMiniUnit : Component
{
    /// <summary>Of the first three.</summary>
    [TemplateField] public Color[] medals = [];
    [Bound] private Image m_rankDiamond = null!;
    [Bound] private Text m_rankText = null!, m_playerName = null!;
    [Bound] private PlayerIconBase m_playerIcon = null!;

    public void Show(EventRankingInfo place)
    {
        SocketPlayerHUD? player = VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(place.PlayerID);
        bool isTop = place.Ranking <= medals.Length;
        m_rankDiamond.Color = isTop ? medals[Math.Max(place.Ranking, 1) - 1] : Color.Clear;
        (m_rankText.Value, m_rankText.Color) = (RankingRow.RankText(place.Ranking), Theme.Color(isTop ? "ink" : "porcelain"));
        m_playerName.Value = player is null ? "–" : Player.NameOf(player.m_Name);
        m_playerIcon.SceneObject.IsOn = player is not null;
        if (player is not null) m_playerIcon.Setup(player.m_IconNumber);
    }
}

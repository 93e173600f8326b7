namespace Varno.Screens.Cards;

/// <summary>Three cards that lie together, what they are worth, and the skills of the one that is chosen.</summary>
public sealed class CardGroupView : Component
{
    [Bound] private CardPlace[] places = [];
    [Bound] private StatusRows worth = null!;
    [Bound] private CardSkillRow[] skills = [];
    [Bound] private SceneObject hint = null!;
    [Bound] private Text textOwn = null!;

    private CardGroup? _group;
    private Action? _chosen, _again;
    private int _star;
    private bool _isOwn;

    /// <summary>The place that is chosen, from 0.</summary>
    public int Chosen { get; private set; }
    public bool IsOpen => StarFor(Chosen) <= _star;

    /// <param name="chosen">Another place was chosen.</param>
    /// <param name="again">The chosen place was clicked once more.</param>
    public void Listen(Action chosen, Action again) => (_chosen, _again) = (chosen, again);

    /// <param name="star">The star of the hero, which opens the places.</param>
    /// <param name="isOwn">Nobody carries cards before he has joined the crew.</param>
    internal void Show(CardGroup group, int star, bool isOwn = true)
    {
        (_group, _star, _isOwn) = (group, star, isOwn);
        worth.Show(group.Worth);
        for (int i = 0; i < places.Length; i++)
        {
            int place = i;
            places[i].Show(group[i], WhyClosed(i), i == Chosen, () => Choose(place));
        }
        for (int i = 0; i < skills.Length; i++) skills[i].Show(group[Chosen], i, group);
        hint.IsOn = group[Chosen] is null;
        // What the chosen one adds to all that the three are worth.
        textOwn.Value = group[Chosen] is { } card ? StatusRows.InWords(CardGroup.WorthOf(card)) : "";
    }

    private void Choose(int place)
    {
        if (place == Chosen) _again?.Invoke();
        else
        {
            VarnoUIBase.PlayUISE(SystemSE.SELECT);
            Chosen = place;
            Show(_group!, _star, _isOwn);
            _chosen?.Invoke();
        }
    }

    private string WhyClosed(int place) => StarFor(place) > _star ? Texts.GetStr("OPENS_AT_STAR", StarFor(place)) : _isOwn ? "" : Texts.GetStr("NOT_HAVE");

    /// <summary>The star that opens a hero's place, from 0.</summary>
    internal static int StarFor(int place) => place switch { 0 => VarnoConst.CARD_EQUIPSLOT1_RANK, 1 => VarnoConst.CARD_EQUIPSLOT2_RANK, _ => VarnoConst.CARD_EQUIPSLOT3_RANK };
}

/// <summary>A place for a card.</summary>
public sealed class CardPlace : Component
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!, plus = null!;
    [Bound] private Text textLock = null!;

    private Action? _clicked;

    /// <param name="closed">Why the place is closed; nothing once it is open.</param>
    internal void Show(NetCardInfo? card, string closed, bool isChosen, Action clicked)
    {
        _clicked = clicked;
        (icon.SceneObject.IsOn, plus.IsOn, chosen.IsOn) = (card is not null, card is null && closed.Length == 0, isChosen);
        textLock.Value = card is null ? closed : "";
        if (card is not null) CardIcons.Show(icon, card);
    }

    public void OnClick() => _clicked?.Invoke();
}

/*
 * Lets the player pick a flag and reports it through OnConfirmEvent. For a new guild the choice is
 * reported at once; for an existing one the request is handed to GuildNames.Pay, and the report
 * waits until OnEditBadgeEvent brings a guild. The chosen index is kept in _guildBadge alone, and
 * Mark derives the marks and the confirm button from it.
 */
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Chooses a guild's flag: for a new guild, or for the player's own, where it costs crystals.</summary>
public sealed class GuildBadgeEditorUI : VarnoUIBase
{
    public static readonly ScreenId<GuildBadgeEditorUI> Id = new("UI_GuildBadgeEditor");

    [Bound] private Button _buttonConfirm = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private GuildBadgeButton _badge = null!;
    [Bound] private Transform _badges = null!;

    private readonly List<GuildBadgeButton> _all = [];
    private int _badgeIndexOrigin;
    private bool _isCreate;

    /// <summary>The chosen flag and its hue.</summary>
    public event Action<int, float>? OnConfirmEvent;

    protected override void OnEnabled() => this.Hear(GuildSystem.Instance.OnEditBadgeEvent, OnEditBadgeEvent);

    /// <summary>
    /// Meant to be called once for a window, as each call adds another set of buttons to _all.
    /// </summary>
    public void Setup(int badgeIndex, float badgeColor, bool isCreate)
    {
        (_badgeIndexOrigin, _isCreate) = (badgeIndex, isCreate);
        _guildBadge.Setup(badgeIndex, badgeColor);
        for (int i = 0; i < _guildBadge.BadgeCount; i++)
        {
            GuildBadgeButton button = _badge.SceneObject.Copy(_badges).Get<GuildBadgeButton>()!;
            // Switched on here, so the pattern that is copied may itself be off.
            button.SceneObject.IsOn = true;
            button.Setup(i, Choose);
            _all.Add(button);
        }
        Mark();
    }

    private void Choose(int badgeIndex)
    {
        _guildBadge.BadgeIndex = badgeIndex;
        Mark();
    }

    private void Mark()
    {
        for (int i = 0; i < _all.Count; i++) _all[i].IsChosen = i == _guildBadge.BadgeIndex;
        // A new guild may keep the flag it starts with. Otherwise there must be a change: with
        // flag 3 at the start, choosing 5 allows confirming and going back to 3 forbids it.
        _buttonConfirm.Interactable = _isCreate || _guildBadge.BadgeIndex != _badgeIndexOrigin;
    }

    public void OnClickConfirmBtn()
    {
        if (_isCreate) Confirm(_guildBadge.BadgeIndex, CommonGuildBadge.BadgeColor);
        else GuildNames.Pay("GUILD_FLAG", "GUILD_SETUP_REVISE", VarnoConst.GUILD_CHANGE_BADGE, () => GuildSystem.Instance.ReqEditBadge(_guildBadge.BadgeIndex, CommonGuildBadge.BadgeColor));
    }

    private void OnEditBadgeEvent(Code code, NetGuildInfo? guild)
    {
        // Without a guild in the answer the window stays open and nothing is reported. The values
        // reported are those of the answer, not the ones on show.
        if (!_isCreate && guild is not null) Confirm(guild.Badge, guild.BadgeColor / 360f);
    }

    private void Confirm(int badge, float color)
    {
        OnConfirmEvent?.Invoke(badge, color);
        // A paid one has been heard already.
        CloseSE = _isCreate ? SystemSE.OK : SystemSE.NONE;
        // Comes last, when the listeners have the choice and CloseSE is set.
        OnClickCloseBtn();
    }
}

/// <summary>A flag that can be chosen.</summary>
public sealed class GuildBadgeButton : Component
{
    [Bound] private CommonGuildBadge _flag = null!;
    [Bound] private SceneObject SelectionMark = null!;

    private Action<int>? _chosen;

    public bool IsChosen { set => SelectionMark.IsOn = value; }

    public void Setup(int index, Action<int> chosen)
    {
        _flag.BadgeIndex = index;
        _chosen = chosen;
    }

    public void OnClick() => _chosen?.Invoke(_flag.BadgeIndex);
}

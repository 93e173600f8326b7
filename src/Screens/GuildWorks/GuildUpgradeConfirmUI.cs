using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>Asks before the guild pays for something better: what it brings, and what it takes of the guild's merit and coppers.</summary>
public sealed class GuildUpgradeConfirmUI : VarnoUIBase
{
    public static readonly ScreenId<GuildUpgradeConfirmUI> Id = new("UI_GuildUpgradeConfirm");

    /// <summary>A line of what the upgrade changes; without <paramref name="Before"/> it is new.</summary>
    public sealed record UpgradeInfo(string Name, string Before, string After);

    /// <summary>The window's height without what is listed, and what a line and the note add.</summary>
    private const int Frame = 426, LineHeight = 92, NoteHeight = 96;

    [Bound] private RectTransform window = null!;
    [Bound] private Text textTitle = null!, textNote = null!, textYes = null!;
    [Bound] private PanelValueBeforeAfterHelper[] brings = [];
    [Bound] private PanelValueBeforeAfterHelper score = null!, money = null!;
    [Bound] private Button buttonYes = null!;

    private Action? _yes;

    public override bool IsSerious => true;

    /// <param name="note">What else there is to say; empty for nothing.</param>
    /// <param name="verb">What the button says that asked for it.</param>
    public void Setup(string title, string note, string verb, IReadOnlyList<UpgradeInfo> upgrades, int requiredScore, int requiredMoney, Action yes)
    {
        (textTitle.Value, textNote.Value, textYes.Key, _yes) = (title, note, verb, yes);
        textNote.Show(note.Length > 0);
        for (int i = 0; i < brings.Length; i++)
        {
            brings[i].Show(i < upgrades.Count);
            if (i < upgrades.Count) brings[i].Setup(upgrades[i].Name, upgrades[i].Before, upgrades[i].After);
        }
        NetGuildInfo guild = GuildSystem.Instance.GuildInfoCache!;
        score.Show(requiredScore > 0);
        score.Setup(Texts.GetStr("GUILD_MERIT"), guild.Score, guild.Score - requiredScore, true);
        money.Setup(Texts.GetStr("GUILD_MONEY"), guild.Money, guild.Money - requiredMoney, true);
        window.SizeDelta = window.SizeDelta with { Y = Frame + LineHeight * (upgrades.Count + (requiredScore > 0 ? 1 : 0)) + (note.Length > 0 ? NoteHeight : 0) };
        buttonYes.Interactable = guild.Score >= requiredScore && guild.Money >= requiredMoney;
    }

    /// <summary>Another member may be quicker; then the question has lost its sense.</summary>
    public void CloseWhen(News<Action> done) => this.HearAlways(done, OnClickCloseBtn);

    public void OnClickConfirmBtn()
    {
        CloseSE = SystemSE.NONE;
        _yes?.Invoke();
        OnClickCloseBtn();
    }
}

using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>The player gives coppers to the guild. The window closes with the answer.</summary>
public abstract class GuildDonateUIBase : VarnoUIBase
{
    [Bound] private AmountChooser amount = null!;
    [Bound] private PanelValueBeforeAfterHelper money = null!;
    [Bound] private Button _btnConfirm = null!;

    protected static GuildSystem Guild => GuildSystem.Instance;
    protected static NetGuildInfo? Info => Guild.GuildInfoCache;

    /// <summary>The most that may be given at once, if the player has it.</summary>
    protected abstract int Most { get; }
    /// <summary>Amounts with which something is reached.</summary>
    protected abstract IEnumerable<int> Steps { get; }
    protected abstract void Give(int coppers);

    public override void Setup()
    {
        int held = Player.GetCoppers();
        amount.Setup(0, Math.Clamp(Most, 0, held), 0, chosen =>
        {
            money.Setup(held, held - chosen);
            _btnConfirm.Interactable = chosen > 0;
        });
        amount.StopAt(Steps);
    }

    protected void Close(Code code, NetGuildInfo? _) => OnClickCloseBtn();

    public void OnClickConfirmBtn()
    {
        CloseSE = SystemSE.STORE_COINS;
        Give(amount.Amount);
    }
}

/// <summary>Puts coppers into the guild's funds alone.</summary>
public sealed class GuildDonateUI : GuildDonateUIBase
{
    public static readonly ScreenId Id = new("UI_GuildDonate");

    protected override int Most => VarnoConst.GUILD_MONEY_MAX - (Info?.Money ?? 0);
    /// <summary>What the next rank still takes.</summary>
    protected override IEnumerable<int> Steps => Guild.GuildSetting is { } rank && Info is { } guild ? [rank.RankupMoney - guild.Money] : [];
    protected override void Give(int coppers) => Guild.ReqDonate(coppers);

    protected override void OnStarted() => this.HearAlways(Guild.OnDonateEvent, Close);
}

/// <summary>Puts coppers into the guild's donation box, which holds better things from step to step.</summary>
public sealed class GuildZuquakDonateUI : GuildDonateUIBase
{
    public static readonly ScreenId Id = new("UI_GuildZuquakDonate");

    protected override int Most => VarnoConst.GUILD_BOX_ZUQUAKDONATEMAX;
    protected override IEnumerable<int> Steps => Guild.GuildSetting?.ZuquakDonateSettings.Select(step => step.Threshold - (Info?.ZuquakMoney ?? 0)) ?? [];
    protected override void Give(int coppers) => Guild.ReqZuquakDonate(coppers);

    protected override void OnStarted() => this.HearAlways(Guild.OnZuquakDonateEvent, Close);
}

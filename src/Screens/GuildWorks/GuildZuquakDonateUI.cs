using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>Puts coppers into the guild's donation box.</summary>
public sealed class GuildZuquakDonateUI : VarnoUIBase
{
    public static readonly ScreenId<GuildZuquakDonateUI> Id = new("UI_GuildZuquakDonate");

    [Bound] private AmountChooser amount = null!;
    [Bound] private PanelValueBeforeAfterHelper money = null!;
    [Bound] private Button _btnConfirm = null!;

    /// <param name="maxValue">The most that may be given at once.</param>
    /// <param name="originValue">What the player has.</param>
    public void Setup(int maxValue, int originValue)
    {
        amount.Setup(0, maxValue, 0, chosen =>
        {
            money.Setup(originValue, originValue - chosen);
            _btnConfirm.Interactable = chosen > 0;
        });
        // The box holds better things from step to step.
        int held = GuildSystem.Instance.GuildInfoCache?.ZuquakMoney ?? 0;
        amount.StopAt(GuildSystem.Instance.GuildSetting?.ZuquakDonateSettings.Select(step => step.Threshold - held) ?? []);
    }

    protected override void OnStarted()
    {
        GuildSystem.Instance.OnZuquakDonateEvent += Close;
        UntilRemoved(() => GuildSystem.Instance.OnZuquakDonateEvent -= Close);
    }

    private void Close(Code code, NetGuildInfo? _) => OnClickCloseBtn();

    public void OnClickConfirmBtn()
    {
        CloseSE = SystemSE.STORE_COINS;
        GuildSystem.Instance.ReqZuquakDonate(amount.Amount);
    }
}

using Varno.Game.Shop;

namespace Varno.Game;

/// <summary>Asks before crystals are spent, and shows what is left of them. Who has too few is told where they come from.</summary>
public class CommonConsumeMsgUI : VarnoUIBase
{
    public static readonly ScreenId<CommonConsumeMsgUI> Id = new("UI_CommonConsumeMsg");

    [TemplateField] public SystemSE YesSE = SystemSE.STORE, NoSE = SystemSE.WINDOW_CLOSE;
    [Bound] protected Text _textTitle = null!;
    [Bound] protected Text _textDesc = null!;
    [Bound] protected Text _textYes = null!;
    [Bound] protected Text _textNo = null!;
    [Bound] protected Text _textAmountBefore = null!;
    [Bound] protected Text _textAmountAfter = null!;

    private int _ownAmount, _costAmount;
    private Action? _onYesEvent, _onNoEvent;

    public override bool IsSerious => true;

    public bool AmountEnough => _ownAmount >= _costAmount;

    /// <summary>Asks, unless the player can't pay: then he hears at once what is missing.</summary>
    public static void Ask(string title, string desc, string yes, string no, int cost, Action pay)
    {
        if (Player.GetTotalJewel() < cost) ShopLink.ShowCrystals(cost);
        else UI.Open(Id, box => box.Setup(title, desc, yes, no, Player.GetTotalJewel(), cost, pay, null));
    }

    public void Setup(string title, string desc, string buttonYes, string buttonNo, int ownAmount, int costAmount, Action? onYesCB, Action? onNoCB)
    {
        (_textTitle.Value, _textDesc.Value, _textYes.Value, _textNo.Value) = (title, desc.Replace("\\n", "\n"), buttonYes, buttonNo);
        (_ownAmount, _costAmount, _onYesEvent, _onNoEvent) = (ownAmount, costAmount, onYesCB, onNoCB);
        _textAmountBefore.Value = ownAmount.Grouped();
        _textAmountAfter.Value = ((long)ownAmount - costAmount).Grouped();
        _textAmountAfter.Color = Theme.Color(AmountEnough ? "ink" : "ember");
    }

    public void OnClickConfirmBtn()
    {
        if (IsLock) return;
        if (!AmountEnough)
        {
            OnClickCloseBtn();
            ShopLink.ShowCrystals(_costAmount);
            return;
        }
        CloseSE = SoundOf(YesSE);
        _onYesEvent?.Invoke();
        base.OnClickCloseBtn();
    }

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        CloseSE = SoundOf(NoSE);
        _onNoEvent?.Invoke();
        base.OnClickCloseBtn();
    }

    private static SystemSE SoundOf(SystemSE cue) => AudioManager.Instance.IsInitSystemSE ? cue : SystemSE.NONE;
}

namespace Varno.Battle;

/// <summary>Shows the keys while the fight stands still. The script that opened it waits until it closes, or until the player has chosen other keys.</summary>
public sealed class CtrlHintUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_CtrlHint");

    public override void Setup() => VarnoGameManager.Instance.IsGamePause = true;

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        base.OnClickCloseBtn();
        VarnoGameManager.Instance.IsGamePause = false;
        InputManager.Instance.ForgetAnswers();
    }

    public void OpenSettingUI()
    {
        Callback? goesOn = closeCB;
        closeCB = null;
        UI.Open(ControlScreens.Keys, closed: () =>
        {
            OnClickCloseBtn();
            goesOn?.Invoke();
        });
    }
}

/// <summary>An action and its key.</summary>
public sealed class CtrlHintRow : Component
{
    [TemplateField] public ButtonId buttonID;
    [Bound] private readonly Text BtnText = null!;
    [Bound] private readonly KeyHint key = null!;

    protected override void OnCreated()
    {
        BtnText.Key = "KEYCONFIG_" + buttonID;
        key.Init(buttonID);
    }
}

using System.Globalization;

namespace Varno.Battle;

/// <summary>For those who tune how heroes move, while they play; tours open it with "open UI_PlayerEditor". What it saves counts at once, and on this machine until somebody changes it back.</summary>
public sealed class PlayerEditor : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_PlayerEditor");

    [Bound] private readonly Slider WalkSlider = null!, JumpSlider = null!, DashSlider = null!;
    [Bound] private readonly Text WalkValueText = null!, JumpValueText = null!, DashValueText = null!;

    public override void Setup()
    {
        WalkSlider.Changed.Add(value => WalkValueText.Value = value.ToString(CultureInfo.InvariantCulture));
        JumpSlider.Changed.Add(value => JumpValueText.Value = value.ToString(CultureInfo.InvariantCulture));
        DashSlider.Changed.Add(value => DashValueText.Value = value.ToString(CultureInfo.InvariantCulture));
        UpdateValue();
    }

    private void UpdateValue() =>
        (WalkSlider.Value, JumpSlider.Value, DashSlider.Value) = (VarnoBattleUtility.PlayerWalkSpeed, VarnoBattleUtility.PlayerJumpSpeed, VarnoBattleUtility.PlayerDashSpeed);

    public void OnDefaultBtn()
    {
        (WalkSlider.Value, JumpSlider.Value, DashSlider.Value) = (HeroMovement.PlayerWalkSpeed, HeroMovement.PlayerJumpSpeed, HeroMovement.PlayerDashSpeed);
        OnSaveBtn();
    }

    public void OnSaveBtn()
    {
        Prefs.Set(VarnoBattleUtility.WalkKey, WalkSlider.Value);
        Prefs.Set(VarnoBattleUtility.JumpKey, JumpSlider.Value);
        Prefs.Set(VarnoBattleUtility.DashKey, DashSlider.Value);
        UpdateValue();
        Motion.UpdatePlayerParameters();
    }
}

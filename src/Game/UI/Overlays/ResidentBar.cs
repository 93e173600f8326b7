using System.Globalization;
using Varno.Game.Shop;

namespace Varno.Game;

/// <summary>What the player can spend: energy with the time until it is full, coppers, and crystals.</summary>
public sealed class ResidentBar : Component
{
    /// <summary>With {0} energy and {1} its limit; more than the limit stands out.</summary>
    private static readonly string[] arrEnergyFormat = ["{0}/{1}", "<color=#38E8C8>{0}</color>/{1}"];

    [Bound] private Text textEnergy = null!;
    [Bound] private Text textEnergyTime = null!;
    [Bound] private Text textMoney = null!;
    [Bound] private Text textJewel = null!;
    [Bound] private SceneObject btnAddJewel = null!;

    /// <summary>Seconds until the energy is full.</summary>
    public int EnergyRecoverDiff { get; private set; }

    protected override void OnCreated() => btnAddJewel.IsOn = UI.Has(ShopScreens.Shop);

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_TOPBAR_DATA, UpdateValue);
        this.Hear(EventManager.ID.CHARGE_STAMINA, UpdateValue);
        UpdateValue();
        StartRoutine(Count());
    }

    private IEnumerator<Wait?> Count()
    {
        while (true)
        {
            yield return CoroutineDefine._1sec;
            if (EnergyRecoverDiff > 0 && !IsHeld) UpdateEnergyVal();
        }
    }

    private bool IsHeld => SceneObject.GetAbove<VarnoUIBase>() is { KeepsSecret: true };

    public void UpdateValue()
    {
        if (IsHeld) return;
        UpdateEnergyVal();
        textMoney.Value = Player.GetCoppers().Grouped();
        textJewel.Value = Player.GetTotalJewel().Grouped();
    }

    private void UpdateEnergyVal()
    {
        if (Net.playerInfo.netPlayerInfo is not { } player) return;
        int now = Player.GetStamina(), limit = Player.GetStaminaLimit();
        // From the stored energy and its time, so that part of a point counts too.
        EnergyRecoverDiff = now >= limit ? 0
            : (int)(VarnoConst.AP_RECOVER_TIME * 60L * (limit - player.ActionPoint) + player.ActionPointTimer - VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        textEnergy.Value = string.Format(CultureInfo.InvariantCulture, arrEnergyFormat[now > limit ? 1 : 0], now, limit);
        textEnergyTime.Value = EnergyRecoverDiff < 1 ? "" : $"{EnergyRecoverDiff / 3600:D2}:{EnergyRecoverDiff / 60 % 60:D2}:{EnergyRecoverDiff % 60:D2}";
    }

    /// <summary>The screen that the bar belongs to, unless it has a reason against buying now.</summary>
    private VarnoUIBase? Buyer => SceneObject.GetAbove<VarnoUIBase>() is { IsLock: false } screen && screen.CanBuy() ? screen : null;

    /// <summary>Refills open no refill above themselves.</summary>
    public void OnAddEnergy()
    {
        if (Buyer is not (null or IRefillScreen)) UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.ActionPoint, 0));
    }

    public void OnAddJEWEL()
    {
        if (Buyer is null) return;
        AudioManager.Instance.Stop(AudioChannelType.Sound);
        AudioManager.Instance.Stop(AudioChannelType.Voice);
        ShopLink.ShowCrystals();
    }
}

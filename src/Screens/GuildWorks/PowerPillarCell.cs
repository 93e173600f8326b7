using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>A fire of the Great Chimney: what burns in it and how long still, or what it waits for.</summary>
public sealed class PowerPillarCell : ScrollIndexCallback
{
    [Bound] private SceneObject lit = null!, cold = null!, locked = null!, mouthLit = null!;
    [Bound] private Button[] tending = [];
    /// <summary>They lie over these buttons for whoever only watches, and say why.</summary>
    [Bound] private SceneObject[] refusals = [];
    [Bound] private OreLine ore = null!;
    [Bound] private Countdown textTime = null!;
    [Bound] private Text textLocked = null!;

    private PowerPillarInfoData? _fire;

    private PowerTowerUI Page => SceneObject.GetAbove<PowerTowerUI>()!;

    public override void ScrollCellIndex(int idx)
    {
        _fire = Page.Fires.ElementAtOrDefault(idx);
        (lit.IsOn, cold.IsOn, locked.IsOn) = (_fire?.OreInfo is not null, _fire is { OreInfo: null }, _fire is null);
        mouthLit.IsOn = lit.IsOn;
        bool mayTend = GuildSystem.Instance.HasPower(GuildHeaderPower.TowerSwitch);
        foreach (Button button in tending) button.Interactable = mayTend;
        foreach (SceneObject refusal in refusals) refusal.IsOn = !mayTend;
        textTime.Stop();
        if (_fire is null) textLocked.Value = Texts.GetStr("GUILD_POWERTOWER_WARN_3", PowerTowerSystem.PowerTowerRankupSettings.Find(row => row.n_POWER_LIMIT > idx)?.n_ID ?? 0);
        if (_fire?.OreInfo is not { } burning) return;
        ore.Show(burning);
        // Once it has burnt down, the server knows what comes next.
        textTime.Begin(TemUtility.DateToUnixTime(_fire.ExpireTime), () => PowerTowerSystem.Instance.ReqGetPowerPillarInfo());
    }

    public void OnClickEnableBtn() => Page.Light(_fire!.PillarID);
    public void OnClickDisableBtn() => Page.PutOut(_fire!.OreID);
}

/// <summary>An ore that the guild can burn, and the way to a better one.</summary>
public sealed class OreCell : ScrollIndexCallback
{
    [Bound] private OreLine ore = null!;
    [Bound] private Text textLevel = null!;
    [Bound] private Button buttonLevelUp = null!;
    /// <summary>The refusal lies over the button while it can't help, and says why.</summary>
    [Bound] private SceneObject lockMark = null!, hint = null!, best = null!, refusal = null!;

    private OreInfoData _ore = null!;

    private PowerTowerUI Page => SceneObject.GetAbove<PowerTowerUI>()!;

    public override void ScrollCellIndex(int idx)
    {
        _ore = Page.Ores[idx];
        ore.Show(_ore);
        textLevel.Value = Texts.GetStr("GUILD_POWER_LEVEL", _ore.Level);
        bool isOpen = PowerTowerUI.CanUpgrade(_ore), mayUpgrade = isOpen && GuildSystem.Instance.HasPower(GuildHeaderPower.OreLevelup);
        best.IsOn = _ore.NextLevelInfoData is null;
        (buttonLevelUp.SceneObject.IsOn, buttonLevelUp.Interactable) = (!best.IsOn, mayUpgrade);
        (lockMark.IsOn, refusal.IsOn) = (!best.IsOn && !isOpen, !best.IsOn && !mayUpgrade);
        hint.IsOn = PowerTowerUI.MayUpgrade(_ore);
    }

    public void OnClickLevelUpBtn() => Page.Upgrade(_ore);
}

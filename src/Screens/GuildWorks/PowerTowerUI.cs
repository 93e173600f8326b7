using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>The Great Chimney: how high it is, the fires in it, and the ores that the guild can burn.</summary>
public sealed class PowerTowerUI : VarnoUIBase
{
    private enum TabIndex { PowerPillar, Ore }

    [Bound] private Text textLevel = null!, textMerit = null!, textMoney = null!, textRankup = null!, textNeedsScore = null!, textNeedsMoney = null!, textBurning = null!;
    [Bound] private GuildScoreInfoHelper score = null!;
    [Bound] private Button btnRankup = null!;
    [Bound] private SceneObject rankupLock = null!, rankupHint = null!, needs = null!, refusal = null!, pageFires = null!, pageOres = null!;
    [Bound] private RectTransform storageRoot = null!;
    [Bound] private LoopScroll scrollFires = null!, scrollOres = null!;
    [Bound] private PowerPillarCell fireCell = null!;
    [Bound] private OreCell oreCell = null!;

    private TabIndex _page;
    private StorageComponent? _menu;

    private static GuildSystem Guild => GuildSystem.Instance;
    private static PowerTowerSystem Tower => PowerTowerSystem.Instance;

    internal List<PowerPillarInfoData> Fires => Tower.PowerPillarInfoDataListCache;
    internal List<OreInfoData> Ores => Tower.OreInfoDataListCache;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        ShowTower();
        StorageGenerator.Load("StorageComp00",
        [
            new("GUILD_POWERTOWER_MAX", ClickCb: Turn) { Param = [TabIndex.PowerPillar], Icon = "energy" },
            new("GUILD_ORE_LIST", ClickCb: Turn, isNewChecker: _ => Ores.Exists(MayUpgrade)) { Param = [TabIndex.Ore], Icon = "crystal" },
        ], 0, 0, storageRoot, menu => _menu = ((SceneObject)menu!).GetBelow<StorageComponent>());
    }

    protected override void OnEnabled()
    {
        this.Hear(Tower.OnPowerPillarChangedEvent, Refresh);
        this.Hear(Tower.OnOreChangedEvent, Refresh);
        // A higher rank allows a higher chimney, and has its price. More coppers pay for it.
        this.Hear(Guild.OnGuildChangedEvent, Refresh);
        // What the player may do here goes with the post.
        this.Hear(Guild.OnSocketMemberPrivilegeChangedEvent, Refresh);
        this.Hear(Guild.OnSocketHeaderPowerChangedEvent, Refresh);
    }

    private void Refresh(bool isOwnPost) => Refresh();

    /// <summary>Whether the chimney is high enough for the ore's next level.</summary>
    internal static bool CanUpgrade(OreInfoData ore) => ore.NextLevelInfoData is { } next && Guild.GuildInfoCache is { } guild && next.IsOpen(guild);

    /// <summary>Whether this player could raise an ore now: others need no mark.</summary>
    internal static bool MayUpgrade(OreInfoData ore) => CanUpgrade(ore) && Guild.HasPower(GuildHeaderPower.OreLevelup) && Guild.GuildInfoCache!.Money >= ore.AttrData.n_ORE_UPMONEY;

    private void Refresh()
    {
        // Whoever has lost the guild meanwhile leaves its house.
        if (!Guild.HasGuild) return;
        ShowTower();
        _menu?.UpdateHint();
        ShowPage(isNew: false);
    }

    private void ShowTower()
    {
        if (Guild.GuildInfoCache is not { } guild || Guild.GuildSetting is not { } setting) return;
        textLevel.Value = Texts.GetStr("GUILD_POWER_LEVEL", guild.PowerTower);
        textMoney.Value = guild.Money.Grouped();
        POWER_TABLE? price = Data.POWER_TABLE_DICT.GetValueOrDefault(guild.PowerTower);
        score.Setup(guild, setting);
        // The bar is that of the guild's next rank; the chimney's own price stands below.
        textMerit.Value = setting.RankupScore > 0 ? $"{Texts.GetStr("GUILD_MERIT")} · {Texts.GetStr("GUILD_RANK", GuildSystem.GetGuildRankString(guild.Rank + 1))}" : Texts.GetStr("GUILD_MERIT");
        bool isHighest = !Data.POWER_TABLE_DICT.ContainsKey(guild.PowerTower + 1), isCapped = guild.PowerTower >= setting.MaxPowerTowerLevel;
        textRankup.Key = isHighest ? "GUILD_POWERTOWER_FULLLEVEL" : "GUILD_SETUP_POWERTOWERUP";
        bool mayBuild = Guild.HasPower(GuildHeaderPower.TowerLevelup);
        needs.IsOn = !isHighest;
        btnRankup.Interactable = !isHighest && mayBuild;
        // It lies over the button, and says why.
        refusal.IsOn = !isHighest && !mayBuild;
        (textNeedsScore.Value, textNeedsMoney.Value) = ((price?.n_POWER_INTEGRAL ?? 0).Grouped(), (price?.n_POWER_MONEY ?? 0).Grouped());
        rankupLock.IsOn = !isHighest && isCapped;
        rankupHint.IsOn = mayBuild && !isHighest && !isCapped && price is not null && guild.Score >= price.n_POWER_INTEGRAL && guild.Money >= price.n_POWER_MONEY;
    }

    private void Turn(object? entry)
    {
        if (entry is not StorageInfo { Param: [TabIndex page] }) return;
        _page = page;
        (pageFires.IsOn, pageOres.IsOn) = (page == TabIndex.PowerPillar, page == TabIndex.Ore);
        ShowPage(isNew: true);
    }

    private void ShowPage(bool isNew)
    {
        if (_page == TabIndex.Ore)
        {
            if (isNew || scrollOres.Total != Ores.Count) scrollOres.Fill(oreCell.SceneObject, Ores.Count);
            else scrollOres.Refresh();
            return;
        }
        textBurning.Value = Texts.GetStr("GUILD_POWERPILLAR_OPENING", Fires.Count(fire => fire.OreInfo is not null), Fires.Count);
        if (isNew) scrollFires.Fill(fireCell.SceneObject, Data.POWER_TABLE_DICT.Values.Max(row => row.n_POWER_LIMIT));
        else scrollFires.Refresh();
    }

    /// <summary>Asks before the chimney is built higher, if the player may do that and the guild's rank allows it.</summary>
    public void OnClickRankupBtn()
    {
        if (Guild.GuildInfoCache is not { } guild || Guild.GuildSetting is not { } setting) return;
        if (!Guild.HasPower(GuildHeaderPower.TowerLevelup)) CommonUIHelper.ShowCommonTipUI("GUILD_POWERTOWER_ERROR");
        else if (guild.PowerTower >= setting.MaxPowerTowerLevel) VarnoGameManager.ShowTipDialog(Texts.GetStr("GUILD_POWERTOWER_WARN_1", GuildSystem.GetGuildRankString(guild.Rank + 1)), .5f);
        else if (Data.POWER_TABLE_DICT.TryGetValue(guild.PowerTower, out POWER_TABLE? now) && Data.POWER_TABLE_DICT.TryGetValue(guild.PowerTower + 1, out POWER_TABLE? next))
        {
            GuildUpgradeConfirmUI.UpgradeInfo[] brings = now.n_POWER_LIMIT == next.n_POWER_LIMIT ? [] : [new(Texts.GetStr("GUILD_POWERTOWER_MAX"), now.n_POWER_LIMIT.Grouped(), next.n_POWER_LIMIT.Grouped())];
            UI.Open(GuildUpgradeConfirmUI.Id, ask =>
            {
                ask.Setup(Texts.GetStr("GUILD_POWERTOWER_LEVELUP", next.n_ID), "", "GUILD_SETUP_POWERTOWERUP", brings, now.n_POWER_INTEGRAL, now.n_POWER_MONEY, () =>
                {
                    PlayUISE(SystemSE.STORE_COINS);
                    Tower.ReqRankup();
                });
                ask.CloseWhen(Tower.OnSocketPowerTowerRankupEvent);
            });
        }
    }

    /// <summary>Lets the player choose what shall burn in a fire.</summary>
    internal void Light(int fire)
    {
        if (!Guild.HasPower(GuildHeaderPower.TowerSwitch)) CommonUIHelper.ShowCommonTipUI("GUILD_POWERPILLAR_ERROR");
        else Tower.ReqGetOreInfo(() => UI.Open(OreSelectionUI.Id, choice => choice.Setup(fire)));
    }

    internal void PutOut(int ore)
    {
        if (!Guild.HasPower(GuildHeaderPower.TowerSwitch)) CommonUIHelper.ShowCommonTipUI("GUILD_POWERPILLAR_ERROR");
        else CommonUIHelper.ConfirmForGood("GUILD_POWERPILLAR_SHUT", () => Tower.ReqClosePowerPillar(ore));
    }

    internal void Upgrade(OreInfoData ore)
    {
        if (ore.NextLevelInfoData is not { } next) return;
        if (!CanUpgrade(ore)) VarnoGameManager.ShowTipDialog(Texts.GetStr("GUILD_POWERTOWER_WARN_3", next.AttrData.n_ORE_VALUE), .5f);
        else if (!Guild.HasPower(GuildHeaderPower.OreLevelup)) CommonUIHelper.ShowCommonTipUI("GUILD_ORE_ERROR");
        else UI.Open(GuildUpgradeConfirmUI.Id, ask =>
        {
            ask.Setup(OreLine.NameOf(ore), Texts.GetStr("GUILD_ORE_WARN_1"), "SKILL_LEVEL_UP", [new("", OreLine.EffectOf(ore), OreLine.EffectOf(next))], 0, ore.AttrData.n_ORE_UPMONEY, () =>
            {
                PlayUISE(SystemSE.STORE_COINS);
                Tower.ReqOreLevelUp(ore);
            });
            ask.CloseWhen(Tower.OnSocketOreChangedEvent);
        });
    }
}

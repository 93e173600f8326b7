using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Game.Weapons;
using Varno.Screens.Cards;
using Varno.Screens.Guide;
using Varno.Screens.GuildWorks;
using Varno.Screens.Heroes;
using Varno.Screens.Recruiting;

namespace Varno.Screens.Stages;

/// <summary>The last look before a battle: who goes, with which weapons, and whether that is strong enough. Then the door opens.</summary>
public sealed partial class GoCheckUI : VarnoUIBase, IGoCheckScreen
{
    public enum SelectMode { HERO = 0, MAIN = 1, SUB = 2 }

    /// <summary>The line that nobody else says.</summary>
    private const int Greeting = 6, OtherGreeting = 7;
    /// <summary>Whoever stands there already waits for so long before he says it.</summary>
    private const float FirstWord = 0.5f;
    /// <summary>Before a fight these say something else than at home.</summary>
    private static readonly HashSet<int> Others = [78, 90, 93, 97, 98, 107, 114, 115, 118, 122, 123, 128, 129, 130];

    [Bound] private ModelFigure figure = null!;
    [Bound] private Text textStage = null!, textPower = null!, textWanted = null!, textCost = null!, textTired = null!;
    [Bound] private RankNameStars badge = null!;
    [Bound] private CommonIconBase heroIcon = null!, mainIcon = null!, subIcon = null!;
    [Bound] private SceneObject[] selected = [], cardIcons = [], polish = [];
    [Bound] private SceneObject noCards = null!, cost = null!, free = null!, wanted = null!, helps = null!;
    [Bound] private SceneObject _goGuildBuffButton = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GoCheckCell goCheckCell = null!;
    [Bound] private Button btnGo = null!;
    [Bound] private Image costIcon = null!;
    [Bound] private ModelRotateDrag objDrag = null!;

    private STAGE_TABLE _stage = null!;
    private StageMode _stageMode;
    private StageOccasion? _occasion;
    /// <summary>The guild's fires that help in this stage.</summary>
    private List<PowerPillarInfoData> _powerPillarInfoDataList = [];
    /// <summary>What the stage has more of while a festival lasts.</summary>
    private List<InfoLabel> _bonuses = [];
    private int epRatio = 1;
    private bool _isStarting;

    /// <summary>Nothing has to be chosen here: most just set out.</summary>
    public override bool TakesEnter => true;
    public override bool IsSerious => true;

    private static StageHelper Stages => StageHelper.Instance;
    private static NetPlayerInfo Own => Net.playerInfo.netPlayerInfo!;

    public SelectMode NowSelectMode { get; private set; }
    /// <summary>The heroes or weapons to choose from.</summary>
    internal List<int> Choices { get; private set; } = [];

    public void Setup(STAGE_TABLE stage, StageMode mode)
    {
        (_stage, _stageMode, epRatio, _EscapeEvent) = (stage, mode, 1, EscapeEvent.CLOSE_UI);
        VarnoBattleServerManager.Instance.SetCurrentTowerInfo(stage);
        _bonuses = InfoLabel.Of(stage.n_ID);
        NoteStage();
        textStage.Value = StageTexts.InFull(stage);
        textWanted.Value = stage.n_CP.Grouped();
        wanted.IsOn = stage.n_CP > 0;
        if (StageEntry.IsFestival(stage)) costIcon.ShowItem(VarnoConst.ITEMID_EVENTAP);
        SetEPRatio(1);
        figure.Turner = objDrag;
        if (IsSeason) Season.ReadSeasonTeam();
        CallLater(nameof(GreetFirst), FirstWord);
        ShowTeam();
        Choose(SelectMode.HERO);
        if (IsSeason) LeadToFree();
        RefreshGuildBuffInfo();
        ShowRule();
    }

    public void SetEPRatio(int ratio)
    {
        epRatio = Math.Clamp(ratio, 0, VarnoConst.EPCOST_RATIO_MAX);
        textCost.Value = $"{StageHelper.Instance.Cost(_stage) * Math.Max(1, epRatio)}";
        free.IsOn = !(cost.IsOn = !_isInRoom && StageHelper.Instance.Cost(_stage) > 0);
    }

    public void SetOccasion(StageOccasion occasion)
    {
        _occasion = occasion;
        Choose(Resting ?? NowSelectMode);
    }

    private bool IsWar => (StageType)_stage.n_TYPE is StageType.TWSuppress or StageType.TWLightning or StageType.TWCrusade;

    /// <summary>Whoever or whatever is in the line-up and has to rest here. On Three Fronts the second weapon never does.</summary>
    private SelectMode? Resting => IsTired(Own.StandbyChara, true) ? SelectMode.HERO : IsTired(Own.MainWeaponID, false) ? SelectMode.MAIN
        : !IsWar && IsTired(Own.SubWeaponID, false) ? SelectMode.SUB : null;

    internal bool IsTired(int id, bool isHero) => (isHero ? _occasion?.UsedHeroes : _occasion?.UsedWeapons)?.Contains(id) ?? false;

    /// <summary>Marks a hero or a weapon that a festival favours here.</summary>
    internal void MarkBonus(CommonIconBase icon, int id, bool isHero) => InfoLabel.Mark(icon, _bonuses, isHero ? SpType.Character : SpType.Weapon, id);

    /// <summary>A stage with a rule of its own says so before anybody chooses.</summary>
    private void ShowRule()
    {
        if (!Data.STAGE_RULE_TABLE_DICT.TryGetValue(Stages.nLastStageRuleID_Status, out STAGE_RULE_TABLE? rule) || rule.s_TIP.IsNullString()) return;
        UI.Open(CommonUI.Id, box => box.SetupConfirmByKey("COMMON_TIP", rule.s_TIP, "COMMON_OK", null));
    }

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, ShowLineUp);
        this.Hear(EventManager.ID.CHANGE_DAY, Renew);
        this.Hear(PowerTowerSystem.Instance.OnPowerPillarChangedEvent, RefreshGuildBuffInfo);
        RefreshGuildBuffInfo();
    }

    /// <summary>Another day may ask for less energy, and favour others.</summary>
    private void Renew()
    {
        if (_stage is null) return;
        _bonuses = InfoLabel.Of(_stage.n_ID);
        SetEPRatio(epRatio);
        Taken();
    }

    /// <summary>Shows whether fires of the guild help here, and asks anew as soon as one of them has burnt down.</summary>
    private void RefreshGuildBuffInfo()
    {
        if (_stage is null) return;
        CancelCalls(nameof(CheckGuildBuffs));
        _powerPillarInfoDataList = PowerTowerSystem.Instance.GetEffectivePowerPillarInfoDataList(_stage);
        _goGuildBuffButton.IsOn = _powerPillarInfoDataList.Count > 0;
        UI.Find(GuildBuffFloatInfoUI.Id)?.RefreshGuildBuffList(_powerPillarInfoDataList);
        if (_goGuildBuffButton.IsOn) CallLater(nameof(CheckGuildBuffs), 1, 1);
    }

    private void CheckGuildBuffs()
    {
        if (VarnoGameManager.Instance.ServerTimeNowUTC < _powerPillarInfoDataList.Min(fire => fire.ExpireTime)) return;
        CancelCalls(nameof(CheckGuildBuffs));
        PowerTowerSystem.Instance.ReqGetPowerPillarInfo();
    }

    public void OnClickGuildBuffBtn() => UI.Open(GuildBuffFloatInfoUI.Id, list => list.Setup(_powerPillarInfoDataList, _goGuildBuffButton.Transform.Position));

    private void ShowLineUp()
    {
        if (!Exists(this) || _stage is null || Tables.GetCharacterTable(Leader) is not { } hero) return;
        NetCharacterInfo record = Net.dicCharacter[hero.n_ID].netInfo!;
        badge.Setup(hero.n_RARITY, Tables.GetHeroName(hero.n_ID), record.Star);
        heroIcon.SetupCharacter(record, 0, _ => OnClickSlot(SelectMode.HERO));
        if (IsTired(hero.n_ID, true)) heroIcon.SetOtherInfo(record, isPlaying: true, bUsed: true);
        heroIcon.UpdateFatiguedImage(record.FatiguedValue);
        textTired.Value = VarnoBattleServerManager.Instance.bTowerBase ? Tiredness(record.FatiguedValue) : "";
        MarkBonus(heroIcon, hero.n_ID, true);
        GoCheckCell.ShowWeapon(mainIcon, Own.MainWeaponID, CommonIconBase.WeaponEquipType.Main, IsTired(Own.MainWeaponID, false), _ => OnClickSlot(SelectMode.MAIN));
        GoCheckCell.ShowWeapon(subIcon, Own.SubWeaponID, CommonIconBase.WeaponEquipType.Sub, IsTired(Own.SubWeaponID, false), _ => OnClickSlot(SelectMode.SUB));
        (polish[0].IsOn, polish[1].IsOn) = (EquipHelper.Instance.CanPolish(Own.MainWeaponID), EquipHelper.Instance.CanPolish(Own.SubWeaponID));
        MarkBonus(mainIcon, Own.MainWeaponID, false);
        MarkBonus(subIcon, Own.SubWeaponID, false);
        CardGroup cards = CardGroup.OfHero(hero.n_ID);
        ShowCards([.. Enumerable.Range(0, CardGroup.Size).Select(place => cards[place]).OfType<NetCardInfo>()]);
        if (IsSeason) ShowTeam();
        int power = Player.GetBattlePower();
        textPower.Value = power.Grouped();
        textPower.Color = Theme.Color(power < _stage.n_CP ? "copper" : "porcelain");
        // Whoever is too weak hears what would help.
        helps.IsOn = power < _stage.n_CP && btnGo.SceneObject.IsOn;
    }

    /// <summary>The fewer cards the hero carries, the larger they lie in their place.</summary>
    private void ShowCards(NetCardInfo[] cards)
    {
        const float Place = 162, Gap = 6, Largest = 108;
        float side = MathF.Min(Largest, Place / Math.Max(1, cards.Length) - Gap);
        for (int i = 0; i < cardIcons.Length; i++)
        {
            cardIcons[i].IsOn = i < cards.Length;
            if (i >= cards.Length) continue;
            RectTransform place = cardIcons[i].Rect!;
            (place.SizeDelta, place.AnchoredPosition) = (new(side), new(0, ((cards.Length - 1) / 2f - i) * (side + Gap)));
            CardIcons.Show(cardIcons[i].GetBelow<CommonIconBase>()!, cards[i]);
        }
        noCards.IsOn = cards.Length == 0;
    }

    public void OnClickGuideBtn() => UI.Open(GuideUI.Id, guide => guide.Setup(GuideUI.GuideType.POWER), closed: Taken);

    /// <summary>The Hot Stairs tire, and tired heroes are weaker there.</summary>
    private static string Tiredness(int fatigue) => Towers.Tiredness(fatigue, VarnoConst.Of) switch
    {
        0 => Texts.GetStr("TOWER_RESTED"), Towers.Exhausted => Texts.GetStr("TOWER_EXHAUSTED"), _ => Texts.GetStr("TOWER_TIRED", Towers.Weaken(100, fatigue, VarnoConst.Of)),
    };

    /// <summary>Gives the hero another deck.</summary>
    public void OnClickCards() => UI.Open(CardDeployChoiceUI.Id, decks => decks.Setup(Leader), closed: Taken);

    private void OnClickSlot(SelectMode mode)
    {
        // Whoever has no other weapons than those in hand has nothing to choose, but may have polish for them. Tiri means the polish, too.
        if (mode == NowSelectMode || TutorialUI.IsTutorialing() || mode != SelectMode.HERO && polish[(int)mode - 1].IsOn && Net.dicWeapon.Keys.All(EquipHelper.IsInHand))
        {
            NowSelectMode = mode;
            Improve(mode);
            return;
        }
        PlayUISE(SystemSE.TURN);
        Choose(mode);
    }

    /// <summary>A second click leads to the hero's cards, or to where a weapon gets stronger.</summary>
    private void Improve(SelectMode mode)
    {
        if (mode == SelectMode.HERO) UI.Open(HeroScreens.Hero, page => page.Setup(Leader, HeroPage.Cards), closed: Improved);
        int weapon = mode switch { SelectMode.MAIN => Own.MainWeaponID, SelectMode.SUB => Own.SubWeaponID, _ => 0 };
        if (weapon != 0 && UI.Has(WeaponScreens.Weapon)) UI.Open(WeaponScreens.Weapon, page => page.Setup(weapon, WeaponPage.Level), closed: Improved);
    }

    /// <summary>Somebody may have joined there.</summary>
    private void Improved()
    {
        if (Exists(this)) Choose(NowSelectMode);
    }

    private void Choose(SelectMode mode)
    {
        NowSelectMode = mode;
        for (int i = 0; i < selected.Length; i++) selected[i].IsOn = i == (int)mode;
        if (mode == SelectMode.HERO) Choices = [.. CharacterHelper.Instance.SortCharacterListNoFragmentNoSave().Select(hero => hero.netInfo!.CharacterID)];
        else
        {
            EquipHelper.Instance.SortWeaponListForGoCheck();
            Choices = [.. EquipHelper.Instance.GetUnlockedWeaponList().Where(Net.dicWeapon.ContainsKey)];
        }
        ShowLineUp();
        // Whoever has many sees at once who or what is chosen now.
        scrollRect.Fill(goCheckCell.SceneObject, Choices.Count, Math.Max(0, Choices.IndexOf(mode switch { SelectMode.HERO => Leader, SelectMode.MAIN => Own.MainWeaponID, _ => Own.SubWeaponID })));
    }

    /// <summary>Takes a hero or a weapon along; the server and the home screen follow at once.</summary>
    public void Take(int id)
    {
        switch (NowSelectMode)
        {
            case SelectMode.HERO when IsSeason: OnSetCharacter(id); break;
            case SelectMode.HERO when id != Own.StandbyChara:
                PlayUISE(SystemSE.PICK);
                VarnoGameManager.Instance.CharacterStandby(id, Greet);
                break;
            case SelectMode.MAIN when id != Own.MainWeaponID: Wield(id, WeaponWieldType.MainWeapon); break;
            case SelectMode.SUB when id != Own.SubWeaponID:
                // The only weapon stays in the first hand.
                if (id == Own.MainWeaponID && Own.SubWeaponID == 0) VarnoGameManager.Instance.ShowConfirmMsg("WEAPONWIELD_NO_EMPTY");
                else Wield(id, WeaponWieldType.SubWeapon);
                break;
        }
    }

    private void Greet()
    {
        Taken();
        Greet(Own.StandbyChara);
    }

    private void GreetFirst() => Greet(First);

    private void Greet(int who)
    {
        CancelCalls(nameof(GreetFirst));
        if (Tables.GetCharacterTable(who) is { } hero) AudioLib.LoadVoice(hero, () =>
        {
            if (!Exists(this)) return;
            // Whoever was chosen before makes room for him.
            AudioManager.Instance.Stop(AudioChannelType.Voice);
            AudioManager.Instance.Play(AudioLib.GetVoice(hero), Others.Contains(who) ? OtherGreeting : Greeting);
        });
    }

    public void OnExchangeWeapon()
    {
        if (Own.SubWeaponID == 0) VarnoGameManager.Instance.ShowConfirmMsg("WEAPONWIELD_NO_EMPTY");
        else Wield(Own.SubWeaponID, WeaponWieldType.MainWeapon);
    }

    private void Wield(int weapon, WeaponWieldType hand)
    {
        PlayUISE(SystemSE.PICK);
        VarnoGameManager.Instance.WeaponWield(weapon, hand, Taken);
    }

    private void Taken()
    {
        if (!Exists(this)) return;
        // One rested, the next: whoever has to change the whole line-up is led through it.
        if (Resting is { } next && next > NowSelectMode)
        {
            Choose(next);
            return;
        }
        ShowLineUp();
        scrollRect.Refresh();
    }

    public void OnGoBattle()
    {
        if (_isStarting) return;
        if (!Stages.IsStageConditionOK(_stage, out StageHelper.StageJoinCondition why, Math.Max(1, epRatio)))
        {
            Stages.DisplayConditionInfo(_stage, why, null);
            return;
        }
        if (VarnoBattleServerManager.Instance.CheckCardCountMax() || !_isInRoom && EquipHelper.Instance.ShowEquipmentLimitReachedDialog()) return;
        if (_stage.n_TYPE == (int)StageType.Tower && Towers.Tiredness(Net.dicCharacter[Own.StandbyChara].netInfo!.FatiguedValue, VarnoConst.Of) == Towers.Exhausted)
        {
            VarnoGameManager.ShowTipDialogByKey("FATIGUE_OVER");
            return;
        }
        if (IsSeason && !VarnoBattleServerManager.Instance.CheckSeasonCharacterList())
        {
            VarnoGameManager.ShowTipDialogByKey("RANKING_PREPARE_FAILED");
            return;
        }
        if (_chosen is not null)
        {
            GoOnElsewhere();
            return;
        }
        // Who came to look for an item comes back to the same area.
        bool looks = UI.IsOpen(ItemScreens.Sources) && _stage.n_TYPE == (int)StageType.Scenario;
        (Save.HowToGetStageID, Save.HowToGetStageDifficulty) = looks ? (_stage.n_MAIN, _stage.n_DIFFICULTY) : (0, 0);
        // A task may have led to another area than the one last looked at: the map goes on where he plays.
        if (!looks && _stage.n_TYPE == (int)StageType.Scenario) (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty) = (_stage.n_MAIN, _stage.n_DIFFICULTY);
        if (_occasion is { } occasion && !IsRested(occasion)) return;
        Begin();
    }

    /// <summary>Whether the event is on and nobody has to rest. On Three Fronts a tired hero may go all the same.</summary>
    private bool IsRested(StageOccasion occasion)
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        if (now < occasion.Begin || now > occasion.End)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE");
            return false;
        }
        if (Resting is not { } tired) return true;
        if (IsWar) VarnoGameManager.Instance.ShowCommonMsg(Texts.GetStr("TOTALWAR_HITMSG1"), Begin, null);
        else
        {
            VarnoGameManager.ShowTipDialogByKey(occasion.FightsLeft > 0 ? "RAID_PREPARE_ERROR" : "RAID_ALL_TIRED");
            Choose(tired);
        }
        return false;
    }

    private void NoteStage() => (Stages.nLastStageID, Stages.nLastStageRuleID_Status) = (_stage.n_ID, VarnoBattleServerManager.Instance.RuleOf(_stage));

    private void Begin()
    {
        if (_isStarting) return;
        NoteStage();                                        // another check may have stood over this one
        PlayUISE(SystemSE.GO);
        _isStarting = true;
        btnGo.Interactable = false;
        switch ((StageType)_stage.n_TYPE)
        {
            case StageType.RaidBoss: Net.Send(new RaidBossStartReq { StageID = _stage.n_ID }, _ => Enter(_stage.s_STAGE), completed: Asked); break;
            case StageType.Crusade:
                Net.Send(new CrusadeStartReq { StageID = _stage.n_ID }, _ =>
                {
                    Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.CRUSADE;
                    Enter(_stage.s_STAGE);
                }, completed: Asked);
                break;
            default: Net.StageStartReq(_stage.n_ID, _stage.s_STAGE, Stages.GetStageCrc(_stage.n_ID), Enter, epRatio, Asked); break;
        }
    }

    /// <summary>Whoever isn't let in may try again.</summary>
    private void Asked(bool isIn)
    {
        if (isIn || !Exists(this)) return;
        _isStarting = false;
        btnGo.Interactable = true;
    }

    private void Enter(string key) => StageDoor.Enter(_stage, key, _stageMode);

    public override void OnClickCloseBtn()
    {
        if (_isStarting) return;
        Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        base.OnClickCloseBtn();
    }
}

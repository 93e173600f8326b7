using Varno.Game.Account;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Screens.Gear;
using Varno.Screens.Heroes;

namespace Varno.Screens.Profile;

/// <summary>A player's page: who leads and with what, how strong that makes them, and everything that they have found. On the own page name, portrait and title can be changed.</summary>
public sealed class PlayerInfoMainUI : VarnoUIBase, IProfileScreen
{
    /// <summary>Whoever hasn't answered by then won't.</summary>
    private const float Patience = 3;
    private const int NoLook = 0, FirstHero = 1, FirstWeapon = 1;
    /// <summary>In a row.</summary>
    private const int Icons = 6, Signs = 3;
    /// <summary>The rows from this one on are percents.</summary>
    private const int FirstPercent = 6;
    /// <summary>The numbers that the skills of gear sets have for the values in the rows; 0 for what no set raises.</summary>
    private static readonly int[] Raised = [Suits.Health, Suits.Attack, Suits.Defence, 8, 0, 9, 4, 6, 5, 0, 0, 0];

    [Bound] private Toggle[] tabs = [];
    [Bound] private SceneObject[] pages = [];
    [Bound] private ModelFigure StandbyModel = null!;
    [Bound] private ModelRotateDrag objDrag = null!;
    [Bound] private Text PlayerNameText = null!, PlayerIDText = null!, PlayerPowerText = null!, LevelText = null!, PercentText = null!, ExpText = null!;
    [Bound] private Gauge ExpBar = null!;
    [Bound] private PlayerIconBase PlayerIcon = null!;
    [Bound] private CommonSignBase PlayerSign = null!;
    [Bound] private Button btnSign = null!;
    [Bound] private GuildLine GuildObject = null!;
    [Bound] private CommonIconBase StandbyCharIcon = null!, MainWeaponIcon = null!, SubWeaponIcon = null!;
    /// <summary>In the order of the rows.</summary>
    [Bound] private Text[] stats = [];
    /// <summary>What only the own page has.</summary>
    [Bound] private SceneObject PlayerSettingObject = null!;
    [Bound] private RectTransform collection = null!;
    [Bound] private ProfileGrid grid = null!;

    [Bound] private RectTransform iconCell = null!, gearCell = null!, signCell = null!;

    private readonly Dictionary<string, ProfileGrid> _grids = [];
    private string _id = "";
    private bool _isWaiting;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static string Self => GameServerService.Instance.PlayerIdentify;

    protected override void OnCreated()
    {
        base.OnCreated();
        StandbyModel.Turner = objDrag;
    }

    public void Setup(string playerId)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        _id = playerId.Length > 0 ? playerId : Self;
        tabs[0].SetQuietly(true);
        PlayerSettingObject.IsOn = _id == Self;
        if (_id == Self)
        {
            ShowOwn();
            return;
        }
        UIManager.Instance.Connecting(_isWaiting = true);
        CallLater(nameof(StopWaiting), Patience);
        SignalDispatcher.Instance.AddHandler(CC.RSGetTargetInfo, TakeProfile);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetTargetInfo(_id));
    }

    public void StopWaiting()
    {
        CancelCalls(nameof(StopWaiting));
        UIManager.Instance.Connecting(_isWaiting = false);
    }

    private void TakeProfile(object? message)
    {
        if (message is not RSGetTargetInfo told) return;
        var profile = new PlayerProfile(new()
        {
            PlayerHUD = told.PlayerHUD, InfoJSON = told.InfoJSON, CharJSON = told.CharJSON, WeaponJSON = told.WeaponJSON,
            ChipJSON = told.ChipJSON, EquipJSON = told.EquipJSON, FinalStrikeJSON = told.FinalStrikeJSON, TitleJSON = told.TitleJSON,
        });
        // Another page may have asked about somebody else.
        if (profile.Hud.m_PlayerId != _id) return;
        StopWaiting();
        if (profile.Hud.m_Level > 0)
        {
            Show(profile);
            return;
        }
        VarnoGameManager.ShowTipDialogByKey("PROFILE_GONE");
        CloseWhenOpen();
    }

    /// <summary>What others are told of the player, as of now.</summary>
    private void ShowOwn()
    {
        if (!Exists(this)) return;
        Community.UpdateCommunityPlayerInfo();
        Show(new(Community.tmpPlayerInfo));
    }

    private void Show(PlayerProfile player)
    {
        SocketPlayerHUD hud = player.Hud;
        PlayerNameText.Value = Player.NameOf(hud.m_Name);
        PlayerIDText.Value = Texts.GetStr("USER_ID", hud.m_PlayerId);
        PlayerPowerText.Value = hud.m_Power.Grouped();
        ShowLevel(hud.m_Level, hud.m_Exp);
        PlayerIcon.Setup(hud.m_IconNumber, _id == Self ? OnShowPlayerFrameInfo : null);
        PlayerSign.SetupSign(hud.m_TitleNumber);
        btnSign.ComponentEnabled = _id == Self && hud.m_TitleNumber > 0;
        GuildObject.Ask(hud.m_PlayerId);

        CharacterInfo? leader = player.Heroes.Find(hero => hero.netInfo!.CharacterID == hud.m_StandbyCharID) ?? player.Heroes.Find(hero => hero.netInfo!.CharacterID == FirstHero);
        int look = leader?.netInfo!.Skin ?? NoLook;
        WEAPON_TABLE? held = Tables.GetWeaponTable(hud.m_MainWeaponID);
        StandbyModel.SceneObject.IsOn = true;
        StandbyModel.Show(leader?.netInfo!.CharacterID ?? FirstHero, held is { n_ENABLE_FLAG: not 0 } ? held.n_ID : FirstWeapon, look == NoLook ? ModelFigure.Plain : look);
        StandbyCharIcon.Show(leader is not null);
        if (leader is not null) StandbyCharIcon.SetPlayerCharacterInfo(leader.netInfo!);
        ShowWeapon(MainWeaponIcon, hud.m_MainWeaponID, CommonIconBase.WeaponEquipType.Main);
        ShowWeapon(SubWeaponIcon, hud.m_SubWeaponID, CommonIconBase.WeaponEquipType.Sub);

        SocketPlayerInfo s = player.Strength;
        string[] values =
        [
            s.m_HP.Grouped(), s.m_ATK.Grouped(), s.m_DEF.Grouped(), s.m_HIT.Grouped(), s.m_AVD.Grouped(), s.m_BLK.Grouped(),
            s.m_ZOR_Rate.Percent(), s.m_ZOR_DMG.Percent(), s.m_ZOR_OFT.Percent(), s.m_ZOR_DeRate.Percent(), s.m_BLK_DeRate.Percent(), s.m_BLK_OFT.Percent(),
        ];
        for (int i = 0; i < stats.Length; i++) stats[i].Value = values[i] + (_id == Self ? OfSets(i) : "");

        Grid("HOMETOP_CHARACTER").Show(player.Heroes, iconCell, Icons, (place, hero) =>
        {
            CommonIconBase icon = place.GetBelow<CommonIconBase>(includeOff: true)!;
            icon.SetupCharacterForPlayerInfo(hero);
            icon.EnableIsPlayingBadge(hero.netInfo!.CharacterID == hud.m_StandbyCharID);
        });
        Grid("HOMETOP_ITEM").Show(player.Weapons, iconCell, Icons, (place, weapon) => ShowWeapon(place.GetBelow<CommonIconBase>(includeOff: true)!, weapon.netInfo!.WeaponID,
            weapon.netInfo.WeaponID == hud.m_MainWeaponID ? CommonIconBase.WeaponEquipType.Main :
            weapon.netInfo.WeaponID == hud.m_SubWeaponID ? CommonIconBase.WeaponEquipType.Sub : CommonIconBase.WeaponEquipType.UnEquip));
        Grid("HOME_CHIPS").Show(player.Chips, iconCell, Icons, (place, chip) =>
        {
            CommonIconBase icon = place.GetBelow<CommonIconBase>(includeOff: true)!;
            icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconChip, Data.DISC_TABLE_DICT[chip.netChipInfo!.ChipID].s_ICON);
            icon.SetPlayerChipInfo(chip.netChipInfo);
        });
        Grid("HOME_GEAR").Show(player.Gear, gearCell, Icons, (place, piece) => GearIcons.Show(place.GetBelow<EquipIcon>(includeOff: true)!, piece.netEquipmentInfo));
        Grid("SIGN_NAME").Show(player.Titles, signCell, Signs, (place, sign) => place.GetBelow<CommonSignBase>(includeOff: true)!.SetupSign(sign));

        void ShowWeapon(CommonIconBase icon, int id, CommonIconBase.WeaponEquipType place)
        {
            WEAPON_TABLE? row = Tables.GetWeaponTable(id);
            icon.Show(row is not null);
            if (row is null) return;
            WeaponInfo weapon = player.Weapons.Find(w => w.netInfo!.WeaponID == id) ?? new() { netInfo = new() { WeaponID = id } };
            icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconWeapon, row.s_ICON);
            icon.SetPlayerWeaponInfo(weapon, weapon.netInfo, place, hud.m_Exp, bShowBackup: false);
        }
    }

    /// <summary>What gear sets add to a row's value: they begin with a fight. What others wear isn't known here.</summary>
    private static string OfSets(int row)
    {
        if (Raised[row] == 0) return "";
        (int percent, int flat) = Suits.Raises(Raised[row]);
        if (percent + flat <= 0) return "";
        // Of what is shown in percent, fights count hundredths.
        string more = flat == 0 ? percent.Percent() : row < FirstPercent ? flat.Grouped() : (flat / 100).Percent();
        return $" <color=#{Theme.Color("mint").ToHex()}>+{more}</color>";
    }

    /// <summary>The grid for one kind of things; they stand in the order in which they were first asked for.</summary>
    private ProfileGrid Grid(string title)
    {
        if (_grids.TryGetValue(title, out ProfileGrid? known)) return known;
        ProfileGrid made = grid.SceneObject.Copy(collection).Get<ProfileGrid>()!;
        made.Name(title);
        return _grids[title] = made;
    }

    private void ShowLevel(int level, int exp)
    {
        EXP_TABLE row = Data.EXP_TABLE_DICT[Math.Clamp(level, 1, Data.EXP_TABLE_DICT.Count - 1)];
        int within = exp - (row.n_TOTAL_RANKEXP - row.n_RANKEXP);
        float part = Levels.PartOfPlayer(Data.EXP_TABLE_DICT, row, exp);
        LevelText.Value = Texts.GetStr("HOME_LEVEL", level);
        ExpBar.Jump(part);
        PercentText.Value = ((int)(part * 100)).Percent();
        ExpText.Value = Levels.IsLastOfPlayer(Data.EXP_TABLE_DICT, row) ? "" : $"{within.Grouped()}/{row.n_RANKEXP.Grouped()}";
    }

    public void OnTab(int tab)
    {
        for (int i = 0; i < pages.Length; i++) pages[i].IsOn = i == tab;
    }

    public void OnShowPlayerFrameInfo() => Customize(PlayerCustomizeUI.PlayerCustomizeTab.PC_AVATAR);
    public void OnClickPlayerCustomizeToSign() => Customize(PlayerCustomizeUI.PlayerCustomizeTab.PC_SIGN);
    private void Customize(PlayerCustomizeUI.PlayerCustomizeTab tab) => UI.Open(PlayerCustomizeUI.Id, page => page.Setup(tab), closed: ShowOwn);

    public void OnOpenCharacterInfoSelectUI() => UI.Open(HeroScreens.Crew, closed: ShowOwn);
    public void OnChangeNickNameClick() => UI.Open(AccountScreens.PlayerName, ask => ask.Setup(ChangeNickName, PlayerNameText.Value));

    private void ChangeNickName(string name) => Net.Send(new ChangeNicknameReq { Nickname = name }, _ =>
    {
        if (Exists(this)) ShowOwn();
        else Community.UpdateCommunityPlayerInfo();
    });

    public void OnClickCopyPlayerID()
    {
        Device.Copy(_id);
        VarnoGameManager.ShowTipDialog(Texts.GetStr("COPY_ID"), SystemSE.OK, SystemSE.NONE);
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        StandbyModel.SetActive(enable);
    }

    protected override void OnRemoved()
    {
        if (_isWaiting) StopWaiting();
        SignalDispatcher.Instance.RemoveHandler(CC.RSGetTargetInfo, TakeProfile);
        Community.UpdatePlayerHUD();
    }
}

namespace Varno.Battle;

/// <summary>Stands where a hero is to appear: loads what he needs, puts him together, waits for the room, lets him arrive, and goes.</summary>
public sealed class PlayerBuilder : Component
{
    private const float GroundWithin = 10, Patience = 10;

    /// <summary>Whom to build, with all that he brings. What is missing comes from the player's own belongings.</summary>
    public sealed class PlayerBuildParam
    {
        public string sPlayerID = "", sPlayerName = "";
        public int CharacterID = 1, CharacterSkinID;
        public int[] WeaponList = new int[2], WeaponChipList = new int[2], SkillLv = new int[2], EnhanceEXIndex = new int[2];
        public FinalStrikeInfo?[] FSkillList = new FinalStrikeInfo?[2];
        public WeaponStatus? mainWStatus, subWStatus, chipStatus;
        public PlayerStatus? tPlayerStatus;
        public RefPassiveskill? tRefPassiveskill;
        public CharacterDirection tSetCharacterDir = CharacterDirection.LEFT;
        public NetControllerSetting? netControllerSetting;
        /// <summary>What burns in his guild's chimney; else what the game knows of the player's own guild.</summary>
        public List<int>? GuildOres;

        /// <summary>How strong hero, weapons and chips are together.</summary>
        public int BattlePower => PlayerHelper.Instance.GetBattlePower(mainWStatus ?? new(), subWStatus ?? new(), (tPlayerStatus ?? new()) + (chipStatus ?? new()));
    }

    public bool CreateAtStart = true, IsLocalPlayer = true, IsJustNPC, bShowStartEffect = true;
    /// <summary>The player whose keys the hero will follow.</summary>
    public string uid = "";
    public PlayerBuildParam SetPBP = new();

    private bool _mayCome, _lacksKeys, _locksKeys;

    /// <summary>Builds the local player's hero as the player has set him up, or as the stage's rule wants him.</summary>
    public static void BuildLocal(Vector3 place, CharacterDirection facing, bool showsArrival)
    {
        StageHelper.StageCharacterStruct set = StageHelper.Instance.GetStageCharacterStruct();
        var builder = new SceneObject("PlayerBuilder").Add<PlayerBuilder>();
        builder.Transform.Position = place;
        builder.bShowStartEffect = showsArrival;
        Better.Dictionary<int, FinalStrikeInfo> strikes = PlayerNetManager.Instance.dicFinalStrike;
        var levels = new int[2];
        foreach (NetCharacterSkillInfo skill in set.listNetCharacterSkillInfos)
            if ((CharacterSkillSlot)skill.Slot is CharacterSkillSlot.ActiveSkill1 or CharacterSkillSlot.ActiveSkill2) levels[skill.Slot - (int)CharacterSkillSlot.ActiveSkill1] = skill.Level;
        builder.SetPBP = new()
        {
            CharacterID = set.StandbyChara, CharacterSkinID = set.Skin, WeaponList = [set.MainWeaponID, set.SubWeaponID],
            WeaponChipList = [set.MainWeaponChipID, set.SubWeaponChipID], SkillLv = levels, tSetCharacterDir = facing,
            FSkillList = [strikes.GetValueOrDefault(set.MainWeaponFSID), strikes.GetValueOrDefault(set.SubWeaponFSID)],
        };
    }

    protected override void OnStarted()
    {
        if (CreateAtStart) CreatePlayer(null);
    }

    protected override void OnRemoved()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.PLAYERBUILD_PLAYER_SPAWN, ReadyGoEndNotify);
        GenericEventManager.Instance.DetachEvent<string, bool>(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, NetCtrlNotify);
    }

    private void ReadyGoEndNotify() => _mayCome = true;

    /// <summary>The first keys of another player have come.</summary>
    private void NetCtrlNotify(string suid, bool bNeedInputLock)
    {
        if (suid != uid) return;
        _lacksKeys = false;
        _locksKeys |= bNeedInputLock;
    }

    /// <summary>Answers with the hero just before he appears.</summary>
    public void CreatePlayer(CallbackObjs? pCallBack)
    {
        GenericEventManager.Instance.AttachEvent(EventManager.ID.PLAYERBUILD_PLAYER_SPAWN, ReadyGoEndNotify);
        GenericEventManager.Instance.AttachEvent<string, bool>(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, NetCtrlNotify);
        if (IsLocalPlayer && PlayerNetManager.Instance.dicCharacter.GetValueOrDefault(SetPBP.CharacterID) is { } own)
            for (int i = 0; i < 2; i++)
                if (own.netSkillDic.TryGetValue(i == 0 ? CharacterSkillSlot.ActiveSkill1 : CharacterSkillSlot.ActiveSkill2, out NetCharacterSkillInfo? skill)) SetPBP.EnhanceEXIndex[i] = skill.Extra;
        StageResManager.LoadPlayerAB(SetPBP.CharacterID, SetPBP.CharacterSkinID);
        foreach (int weapon in SetPBP.WeaponList) StageResManager.LoadWeaponAB(weapon);
        foreach (FinalStrikeInfo? strike in SetPBP.FSkillList)
            if (StrikeRow(strike) is { } row)
            {
                StageResManager.LoadBulletBySkillTable(row);
                StageResManager.LoadIcon(row.s_ICON);
                StageResManager.LoadFx("fxuse_moonstrike_000");
            }
        StartRoutine(Build(pCallBack));
    }

    internal static SKILL_TABLE? StrikeRow(FinalStrikeInfo? strike) =>
        strike?.netFinalStrikeInfo is { FinalStrikeID: > 0, Level: > 0 } own ? VarnoTableHelper.Instance.getFS_SkillTable(own.FinalStrikeID, own.Level, own.Star) : null;

    private IEnumerator<Wait?> Build(CallbackObjs? done)
    {
        do yield return CoroutineDefine._waitForEndOfFrame;
        while (StageLoads.Progress < 1);
        Vector3 place = Transform.Position;
        Hit2D ground = Street.Below(place, GroundWithin);
        if (ground.Found) Transform.Position = place = place with { Y = ground.Point.Y };
        VarnoCharacter hero = new HeroBody(SetPBP, place).Make(IsJustNPC ? typeof(VarnoNPCCharacter) : IsLocalPlayer ? typeof(VarnoConsoleCharacter) : typeof(VarnoNetCharacter));
        Equip(hero);
        if (IsJustNPC) IsLocalPlayer = false;
        if (IsLocalPlayer) TakeOver(hero);
        else (hero.bNeedUpdateAlways, _lacksKeys) = (true, !IsJustNPC);
        if (!IsJustNPC)
        {
            StageSyncManager.Instance.LoadPlayerEnd(hero.sPlayerID);
            while (!_mayCome) yield return CoroutineDefine._waitForEndOfFrame;
        }
        for (float left = Patience; _lacksKeys; left -= GameTime.Delta)
        {
            if (left <= 0) GiveUpWaiting(hero);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        if (IsLocalPlayer) StageUpdate.Tell(StageWord.Spawns, hero.sPlayerID, evenAsGuest: true, evenWhileAway: true);
        if (_locksKeys) hero.EventLockInputNet = true;
        if (bShowStartEffect) yield return Wait.For(hero.Arrival.Shine(place));
        done?.Invoke([hero]);
        hero.SceneObject.IsOn = true;
        Remove(SceneObject);
    }

    /// <summary>Slots, values and the player's own choices.</summary>
    private void Equip(VarnoCharacter hero)
    {
        PlayerNetManager net = PlayerNetManager.Instance;
        if (SetPBP.sPlayerID.Length == 0) SetPBP.sPlayerID = GameServerService.Instance.PlayerIdentify;
        if (SetPBP.sPlayerName.Length == 0) SetPBP.sPlayerName = PlayerHelper.Instance.NameOf(net.playerInfo.netPlayerInfo?.Nickname ?? "");
        hero.SetPBP = SetPBP;
        (hero.sPlayerID, hero.sPlayerName, hero.CharacterID) = (SetPBP.sPlayerID, SetPBP.sPlayerName, SetPBP.CharacterID);
        hero.UserID = IsLocalPlayer && !IsJustNPC ? GameServerService.Instance.PlayerIdentify : uid;
        hero.direction = SetPBP.tSetCharacterDir;
        HeroGear.FillSlots(hero);
        hero.tRefPassiveskill = SetPBP.tRefPassiveskill ??= PassiveSources.OfLocalPlayer(SetPBP);
        PassiveSources.Ready(hero, IsLocalPlayer);
        HeroGear.FillValues(hero, IsLocalPlayer);
        Setting setting = IsLocalPlayer && !IsJustNPC ? VarnoPlayerLocalData.Instance.SaveData.Setting : new(true);
        // The room knows how a player steered when he came; his own game knows what he has changed since.
        if (!IsLocalPlayer && SetPBP.netControllerSetting is { } keys)
        {
            (setting.JumpClassic, setting.AutoCharge, setting.AutoAim, setting.SlashClassic) = (keys.JumpClassic, keys.AutoCharge, keys.AutoAim, keys.SlashClassic);
            (setting.AimManual, setting.AimLine, setting.DoubleTapDash) = (keys.ManualAim, keys.AimLine, keys.DClickDash);
        }
        hero.PlayerSetting = setting;
    }

    /// <summary>The camera and everybody who waits for the player's own hero.</summary>
    private static void TakeOver(VarnoCharacter hero)
    {
        StageHelper.Instance.nLastOCPower = hero.SetPBP.BattlePower;
        if (CameraControl.Main is { } camera)
        {
            // He is still switched off and knows none of his parts.
            camera.Target = hero.SceneObject.Get<Controller2D>();
            camera.Init();
        }
    }

    /// <summary>Whoever sends no keys comes with locked ones.</summary>
    private void GiveUpWaiting(VarnoCharacter hero)
    {
        _lacksKeys = false;
        hero.EventLockInputNet = true;
    }
}

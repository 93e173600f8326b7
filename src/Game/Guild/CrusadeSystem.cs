using Varno.Game.Events;
using Varno.Game.Stages;

namespace Varno.Game.Guild;

/// <summary>The guild's siege: how it stands, and whom the player has chosen there.</summary>
public sealed class CrusadeSystem : Singleton<CrusadeSystem>
{
    /// <summary>For <see cref="LastTargetGuardianIndex"/> the giant, for <see cref="LastSelectedGuardianBuffIndex"/> nobody.</summary>
    public const int None = -1;

    /// <summary>The player has bought another try.</summary>
    public readonly News<Action<NetChargeInfo?>> OnAddChallengeCountEvent = new();

    /// <summary>0 while there is no siege, and nothing is left to fetch from the last one.</summary>
    public int EventID { get; private set; }
    public bool HasEvent => EventID > 0;
    // In seconds since 1970.
    public int EventStartTime { get; private set; }
    public int EventEndTime { get; private set; }
    /// <summary>Whoever has begun for another guild only looks on.</summary>
    public bool CanPlayThisEvent { get; private set; }

    /// <summary>What the player has done in it; none until the server has told.</summary>
    public NetCrusadePlayerInfo? PlayerInfoCache { get; set; }
    public NetCrusadeBossInfo BossInfoCache { get; private set; } = new();
    /// <summary>In the order of their places.</summary>
    public List<NetCrusadeGuardInfo> GuardInfoCacheList { get; private set; } = [];
    /// <summary>The player's own fights with the giant, and the last ones of the whole guild.</summary>
    public List<NetCrusadeBattleRecord> BattleRecordListCache { get; private set; } = [];
    public List<NetCrusadeOnTimeRecord> OnTimeRecordListCache { get; private set; } = [];
    /// <summary>What the guild's steps have brought, until the player has seen it.</summary>
    public List<NetRewardInfo> RewardCache { get; } = [];

    /// <summary>The guard whom the player fights next, and the beaten one who lends a hand against the giant.</summary>
    public int LastTargetGuardianIndex { get; set; } = None;
    public int LastSelectedGuardianBuffIndex { get; private set; } = None;
    /// <summary>What that guard lends: a passive skill; 0 for nothing.</summary>
    public int PassiveSkillID { get; private set; }

    public static EVENT_TABLE? Row => ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(Instance.EventID);

    public bool CheckInEventTime() => HasEvent && VarnoGameManager.Instance.ServerUnixTimeNowUTC is var now && now >= EventStartTime && now <= EventEndTime;

    /// <summary>Whether a guard has lost often enough to rest for a while.</summary>
    public static bool IsBeaten(NetCrusadeGuardInfo guard) => guard.Count >= VarnoConst.GUILD_CRUSADE_KILLNUM;

    /// <summary>The siege, and who and what has fought the giant in it.</summary>
    public StageOccasion Occasion => new(EventStartTime, EventEndTime, StageOccasion.Ids(PlayerInfoCache?.UsedCharacterIDList ?? []), StageOccasion.Ids(PlayerInfoCache?.UsedWeaponIDList ?? []));
    /// <summary>Somebody would be left for another try, who isn't tired.</summary>
    public bool CanUseMoreTries => (PlayerInfoCache?.BattleCount ?? 0) < Occasion.FightsLeft;

    /// <summary>Buys another try.</summary>
    public void AddChallengeCount() => Net.Send(new CrusadeLimitResetReq(), answer =>
    {
        PlayerInfoCache = answer.CrusadePlayerInfo;
        OnAddChallengeCountEvent.Tell?.Invoke(answer.ChargeInfo);
    });

    /// <summary>Asks how the siege stands.</summary>
    public void RetrieveCrusadeInfo(Action? answered = null, Action? failed = null)
    {
        bool isAnswered = false;
        Net.Send(new RetrieveCrusadeInfoReq(), Take, Take, _ => { if (!isAnswered) failed?.Invoke(); });

        void Take(RetrieveCrusadeInfoRes answer)
        {
            isAnswered = answer.Code is (int)Code.CRUSADE_GET_INFO_SUCCESS or (int)Code.CRUSADE_EVENT_NO_OPEN_DATA;
            if (!isAnswered)
            {
                Log.Error($"the siege doesn't tell how it stands: {(Code)answer.Code}");
                return;
            }
            // Without a siege all this is empty.
            (EventID, EventStartTime, EventEndTime) = (answer.EventID, answer.StartTime, answer.EndTime);
            CanPlayThisEvent = GuildSystem.Instance.HasGuild && answer.RegisterGuildID == GuildSystem.Instance.GuildId;
            (PlayerInfoCache, BattleRecordListCache, OnTimeRecordListCache) = (answer.CrusadePlayerInfo, answer.CrusadeBattleRecordList, answer.CrusadeOnTimeRecordList);
            RewardCache.AddRange(answer.RewardEntities?.RewardList ?? []);
            Meet(answer.CrusadeBossInfo, answer.CrusadeGuardInfoList);
            answered?.Invoke();
        }
    }

    /// <summary>Asks once more who stands where, just before a fight.</summary>
    public void CheckCrusadeInfo(Action answered) => Net.Send(new CheckCrusadeInfoReq(), answer =>
    {
        Meet(answer.CrusadeBossInfo, answer.CrusadeGuardInfoList);
        answered();
    });

    /// <summary>Nobody fights a guard who rests, and only such a one lends a hand.</summary>
    private void Meet(NetCrusadeBossInfo? giant, List<NetCrusadeGuardInfo> guards)
    {
        (BossInfoCache, GuardInfoCacheList) = (giant ?? new(), guards);
        if (guards.ElementAtOrDefault(LastTargetGuardianIndex) is not { } target || IsBeaten(target)) LastTargetGuardianIndex = None;
        if (guards.ElementAtOrDefault(LastSelectedGuardianBuffIndex) is not { } helper || !IsBeaten(helper)) LastSelectedGuardianBuffIndex = guards.FindIndex(IsBeaten);
        TakeAlong(LastSelectedGuardianBuffIndex);
    }

    /// <summary>Forgets the account that was logged in, also what it hasn't looked at yet.</summary>
    public void Reset()
    {
        (EventID, EventStartTime, EventEndTime, CanPlayThisEvent, PlayerInfoCache) = (0, 0, 0, false, null);
        (BattleRecordListCache, OnTimeRecordListCache) = ([], []);
        RewardCache.Clear();
        Meet(null, []);
    }

    /// <summary>Lets a beaten guard lend a hand against the giant.</summary>
    public void TakeAlong(int guard)
    {
        LastSelectedGuardianBuffIndex = guard;
        PassiveSkillID = guard == None ? 0 : Data.STAGE_TABLE_DICT.GetValueOrDefault(GuardInfoCacheList[guard].StageID)?.n_SECRET ?? 0;
    }

    /// <summary>What the stars of rare heroes, weapons and cards add to the player's attack in the siege, in hundredths of a percent.</summary>
    public static int GetCrusadeBonus() =>
        Net.dicCharacter.Values.Sum(hero => (hero.netInfo?.Star ?? 0) * Tables.GetCharacterTable(hero.netInfo?.CharacterID ?? 0)?.n_RARITY switch
        {
            3 => VarnoConst.GUILD_CRUSADE_ADDCHARA_B, 4 => VarnoConst.GUILD_CRUSADE_ADDCHARA_A, 5 => VarnoConst.GUILD_CRUSADE_ADDCHARA_S, _ => 0,
        }) + Net.dicWeapon.Values.Sum(weapon => (weapon.netInfo?.Star ?? 0) * Tables.GetWeaponTable(weapon.netInfo?.WeaponID ?? 0)?.n_RARITY switch
        {
            2 => VarnoConst.GUILD_CRUSADE_ADDWEAPON_C, 3 => VarnoConst.GUILD_CRUSADE_ADDWEAPON_B, 4 => VarnoConst.GUILD_CRUSADE_ADDWEAPON_A, 5 => VarnoConst.GUILD_CRUSADE_ADDWEAPON_S, _ => 0,
        }) + Net.dicCard.Values.Sum(card => (card.netCardInfo?.Star ?? 0) * Data.CARD_TABLE_DICT.GetValueOrDefault(card.netCardInfo?.CardID ?? 0)?.n_RARITY switch
        {
            3 => VarnoConst.GUILD_CRUSADE_ADDCARD_B, 4 => VarnoConst.GUILD_CRUSADE_ADDCARD_A, 5 => VarnoConst.GUILD_CRUSADE_ADDCARD_S, _ => 0,
        });

    /// <summary>Opens the siege's screen for members of a guild while a siege is on.</summary>
    public void Open(Callback? closed = null)
    {
        GuildSystem.Instance.ReqCheckGuildState(() =>
        {
            if (GuildSystem.Instance.HasGuild) RetrieveCrusadeInfo(Show, Leave);
            else CommonUIHelper.ShowCommonTipUI("GUILD_BANNER_ERROR", callback: closed);
        }, Leave);

        void Show()
        {
            if (HasEvent)
            {
                UI.Open(GuildScreens.Siege, closed);
                return;
            }
            EventLinks.TellWhen(ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)EventType.EVENT_CRUSADE));
            Leave();
        }

        void Leave() => closed.CheckTargetToInvoke();
    }
}

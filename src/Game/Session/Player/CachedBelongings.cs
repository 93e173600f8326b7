using Varno.Game.Events;
using Varno.Game.Guild;

namespace Varno.Game;

/// <summary>The player's belongings as the cache of the server's answers holds them.</summary>
internal sealed class CachedBelongings : Belongings
{
    /// <summary>Missions that count as received for now, whatever the cache says.</summary>
    public readonly Dictionary<int, NetMissionInfo> Foreseen = [];

    public override Dictionary<int, EXP_TABLE> LevelRows => Data.EXP_TABLE_DICT;
    public override Dictionary<int, MISSION_TABLE> MissionRows => Data.MISSION_TABLE_DICT;
    public override Dictionary<int, STAGE_TABLE> StageRows => Data.STAGE_TABLE_DICT;
    public override Dictionary<int, WEAPON_TABLE> WeaponRows => Data.WEAPON_TABLE_DICT;
    public override Dictionary<int, CARD_TABLE> CardRows => Data.CARD_TABLE_DICT;
    public override Dictionary<int, GALLERY_TABLE> GalleryRows => Data.GALLERY_TABLE_DICT;

    public override int Level => Player.GetLV();
    public override int BattlePower => Player.GetBattlePower();

    public override IEnumerable<NetMissionInfo> Missions =>
        Foreseen.Values.Concat(Net.dicMission.Values.Select(m => m.netMissionInfo).OfType<NetMissionInfo>().Where(m => !Foreseen.ContainsKey(m.MissionID)));
    public override NetMissionInfo? Mission(int id) => Foreseen.GetValueOrDefault(id) ?? Net.dicMission.GetValueOrDefault(id)?.netMissionInfo;
    public override int Counter(int id) => Net.dicMissionProgress.GetValueOrDefault(id)?.netMissionProgressInfo?.Count ?? 0;

    public override IEnumerable<EVENT_TABLE> Festivals => ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e => Tables.IsOpeningDate(e.s_BEGIN_TIME, e.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC));
    public override IEnumerable<SERVICE_TABLE> Services => Net.dicService.Values.Where(s => s.netServiceInfo is { } own && own.ExpireTime >= VarnoGameManager.Instance.ServerUnixTimeNowUTC)
        .Select(s => Data.SERVICE_TABLE_DICT.GetValueOrDefault(s.netServiceInfo!.ServiceID)).OfType<SERVICE_TABLE>();

    public override IEnumerable<NetStageInfo> Stages => Net.dicStage.Values.Select(s => s.netStageInfo).OfType<NetStageInfo>();
    public override NetStageInfo? Stage(int id) => Net.dicStage.GetValueOrDefault(id)?.netStageInfo;
    public override int Secrets => Net.dicStage.Values.Sum(s => s.StageSecretList.Count);

    public override IEnumerable<NetCharacterInfo> Heroes => Net.dicCharacter.Values.Select(c => c.netInfo).OfType<NetCharacterInfo>();
    public override NetCharacterInfo? Hero(int id) => Net.dicCharacter.GetValueOrDefault(id)?.netInfo;
    public override IEnumerable<NetCharacterSkillInfo> HeroSkills(int hero) => Net.dicCharacter[hero].netSkillDic.Values;
    public override IEnumerable<int> Skins(int hero) => Net.dicCharacter[hero].netSkinList;

    public override IEnumerable<NetWeaponInfo> Weapons => Net.dicWeapon.Values.Select(w => w.netInfo).OfType<NetWeaponInfo>();
    public override NetWeaponInfo? Weapon(int id) => Net.dicWeapon.GetValueOrDefault(id)?.netInfo;
    public override IReadOnlyCollection<NetWeaponExpertInfo>? Experts(int weapon) => Net.dicWeapon[weapon].netExpertInfos;
    public override IReadOnlyCollection<NetWeaponSkillInfo>? WeaponSkills(int weapon) => Net.dicWeapon[weapon].netSkillInfos;

    public override IEnumerable<NetChipInfo> Chips => Net.dicChip.Values.Select(c => c.netChipInfo).OfType<NetChipInfo>();
    public override IEnumerable<NetCardInfo> Cards => Net.dicCard.Values.Select(c => c.netCardInfo).OfType<NetCardInfo>();
    public override int MoonstrikeLevels => Net.dicFinalStrike.Values.Sum(f => f.netFinalStrikeInfo?.Level ?? 0);
    public override int RackLevels => Net.dicBenchWeaponInfo.Values.Sum(b => b.netBenchInfo?.Level ?? 0);
    public override IEnumerable<NetGalleryMainIdInfo> CardGallery => Net.galleryInfo.GalleryCardList;
    public override IEnumerable<NetGalleryExpInfo> GalleryExp => Net.galleryInfo.GalleryExpList;

    public override int Score(MissionCondition kind, int eventID) => kind switch
    {
        MissionCondition.BossRushScoreReached => Net.dicBossRushInfo.GetValueOrDefault(eventID)?.netBRInfo?.Score ?? 0,
        MissionCondition.RaidBossScoreReached => Net.nRaidBossScore,
        MissionCondition.CrusadeScoreReached => (int)Math.Min(int.MaxValue, CrusadeSystem.Instance.PlayerInfoCache?.Score ?? 0),
        MissionCondition.TWSuppressScoreReached => Net.nTWSuppressScore,
        MissionCondition.TWLightningScoreReached => Net.nTWLightningScore,
        MissionCondition.TWCrusadeScoreReached => Net.nTWCrusadeScore,
        _ => 0,
    };
}

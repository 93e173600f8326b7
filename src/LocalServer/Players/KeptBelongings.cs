namespace Varno.LocalServer;

/// <summary>The belongings of the player who asks, as the server keeps them.</summary>
internal sealed class KeptBelongings(Call call) : Belongings
{
    private readonly PlayerState _state = call.Player;

    public override Dictionary<int, EXP_TABLE> LevelRows => call.Tables.Of<EXP_TABLE>();
    public override Dictionary<int, MISSION_TABLE> MissionRows => call.Tables.Of<MISSION_TABLE>();
    public override Dictionary<int, STAGE_TABLE> StageRows => call.Tables.Of<STAGE_TABLE>();
    public override Dictionary<int, WEAPON_TABLE> WeaponRows => call.Tables.Of<WEAPON_TABLE>();
    public override Dictionary<int, CARD_TABLE> CardRows => call.Tables.Of<CARD_TABLE>();
    public override Dictionary<int, GALLERY_TABLE> GalleryRows => call.Tables.Of<GALLERY_TABLE>();

    public override int Level => call.Level;
    public override int BattlePower => new Strength(call).Power;

    public override IEnumerable<NetMissionInfo> Missions => _state.Missions.Values;
    public override NetMissionInfo? Mission(int id) => _state.Missions.GetValueOrDefault(id);
    public override int Counter(int id) => _state.Counters.GetValueOrDefault(id)?.Count ?? 0;

    /// <summary>Of events that don't keep their points in a counter.</summary>
    public override int Score(MissionCondition kind, int eventID) => kind switch
    {
        MissionCondition.CrusadeScoreReached => (int)Math.Min(int.MaxValue, _state.Siege is { IsPaid: false } siege ? siege.Info.Score : 0),
        MissionCondition.BossRushScoreReached => RushRules.Score(call),
        MissionCondition.RaidBossScoreReached => HillRules.Score(call),
        MissionCondition.TWSuppressScoreReached or MissionCondition.TWLightningScoreReached or MissionCondition.TWCrusadeScoreReached => FrontRules.Score(kind, call),
        _ => 0,
    };

    public override IEnumerable<EVENT_TABLE> Festivals => call.Tables.Of<EVENT_TABLE>().Values.Where(e => call.IsOpen(e.s_BEGIN_TIME, e.s_END_TIME));
    public override IEnumerable<SERVICE_TABLE> Services => _state.Services.Values.Where(s => s.ExpireTime >= call.Now).Select(s => call.Tables.Of<SERVICE_TABLE>().GetValueOrDefault(s.ServiceID)).OfType<SERVICE_TABLE>();

    public override IEnumerable<NetStageInfo> Stages => _state.Stages.Values;
    public override NetStageInfo? Stage(int id) => _state.Stages.GetValueOrDefault(id);
    public override int Secrets => _state.Secrets.Count;

    public override IEnumerable<NetCharacterInfo> Heroes => _state.Heroes.Values;
    public override NetCharacterInfo? Hero(int id) => _state.Heroes.GetValueOrDefault(id);
    public override IEnumerable<NetCharacterSkillInfo> HeroSkills(int hero) => _state.HeroSkills.Where(s => s.CharacterID == hero);
    public override IEnumerable<int> Skins(int hero) => _state.HeroLooks.Where(look => look.CharacterID == hero).Select(look => look.SkinId);

    public override IEnumerable<NetWeaponInfo> Weapons => _state.Weapons.Values;
    public override NetWeaponInfo? Weapon(int id) => _state.Weapons.GetValueOrDefault(id);
    public override IReadOnlyCollection<NetWeaponExpertInfo>? Experts(int weapon) => [.. call.Practice(weapon)];
    public override IReadOnlyCollection<NetWeaponSkillInfo>? WeaponSkills(int weapon) => _state.WeaponSkills.FindAll(skill => skill.WeaponID == weapon);

    public override IEnumerable<NetChipInfo> Chips => _state.Chips.Values;
    public override IEnumerable<NetCardInfo> Cards => _state.Cards.Values;
    public override int MoonstrikeLevels => _state.Moonstrikes.Values.Sum(strike => strike.Level);
    public override int RackLevels => _state.Rack.Values.Sum(place => place.Level);
    public override IEnumerable<NetGalleryMainIdInfo> CardGallery => _state.CardGallery;
    public override IEnumerable<NetGalleryExpInfo> GalleryExp => _state.GalleryExp;
}

namespace Varno.Shared;

/// <summary>
/// What a player has, seen the same way wherever it is kept: the client looks into its cache, the server into its own records.
/// What one of them doesn't keep is empty there.
/// </summary>
public abstract class Belongings
{
    /// <summary>The level table.</summary>
    public abstract Dictionary<int, EXP_TABLE> LevelRows { get; }
    /// <summary>The mission table.</summary>
    public abstract Dictionary<int, MISSION_TABLE> MissionRows { get; }
    /// <summary>The stage table.</summary>
    public abstract Dictionary<int, STAGE_TABLE> StageRows { get; }
    /// <summary>The weapon table.</summary>
    public abstract Dictionary<int, WEAPON_TABLE> WeaponRows { get; }
    /// <summary>The card table.</summary>
    public abstract Dictionary<int, CARD_TABLE> CardRows { get; }
    /// <summary>The entries of the Shelf.</summary>
    public abstract Dictionary<int, GALLERY_TABLE> GalleryRows { get; }

    /// <summary>The player's level.</summary>
    public abstract int Level { get; }
    /// <summary>The strength of the player's set-up.</summary>
    public abstract int BattlePower { get; }

    /// <summary>The missions that the player has a record of.</summary>
    public abstract IEnumerable<NetMissionInfo> Missions { get; }
    /// <summary>The record of one mission.</summary>
    public abstract NetMissionInfo? Mission(int id);
    /// <summary>What a mission counter stands at.</summary>
    public abstract int Counter(int id);

    /// <summary>The festivals that are on.</summary>
    public abstract IEnumerable<EVENT_TABLE> Festivals { get; }
    /// <summary>The services that run for the player.</summary>
    public abstract IEnumerable<SERVICE_TABLE> Services { get; }

    /// <summary>The stages that the player has cleared.</summary>
    public abstract IEnumerable<NetStageInfo> Stages { get; }
    /// <summary>The record of one stage.</summary>
    public abstract NetStageInfo? Stage(int id);
    /// <summary>How many hidden places were found in all stages.</summary>
    public abstract int Secrets { get; }

    /// <summary>The heroes of the crew.</summary>
    public abstract IEnumerable<NetCharacterInfo> Heroes { get; }
    /// <summary>One hero of the crew.</summary>
    public abstract NetCharacterInfo? Hero(int id);
    /// <summary>The skills that a hero has learned.</summary>
    public abstract IEnumerable<NetCharacterSkillInfo> HeroSkills(int hero);
    /// <summary>The looks that a hero can wear.</summary>
    public abstract IEnumerable<int> Skins(int hero);

    /// <summary>The player's weapons.</summary>
    public abstract IEnumerable<NetWeaponInfo> Weapons { get; }
    /// <summary>One of the player's weapons.</summary>
    public abstract NetWeaponInfo? Weapon(int id);
    /// <summary>A weapon's expert levels; null while it has none.</summary>
    public abstract IReadOnlyCollection<NetWeaponExpertInfo>? Experts(int weapon);
    /// <summary>A weapon's skills; null while it has none.</summary>
    public abstract IReadOnlyCollection<NetWeaponSkillInfo>? WeaponSkills(int weapon);

    /// <summary>The player's chips.</summary>
    public abstract IEnumerable<NetChipInfo> Chips { get; }
    /// <summary>The player's cards, copy by copy.</summary>
    public abstract IEnumerable<NetCardInfo> Cards { get; }
    /// <summary>The levels of all moonstrikes together.</summary>
    public abstract int MoonstrikeLevels { get; }
    /// <summary>The levels of all places of the weapon rack together.</summary>
    public abstract int RackLevels { get; }

    /// <summary>The entries of the Shelf that were claimed for cards.</summary>
    public abstract IEnumerable<NetGalleryMainIdInfo> CardGallery { get; }
    /// <summary>What the galleries have been filled with.</summary>
    public abstract IEnumerable<NetGalleryExpInfo> GalleryExp { get; }

    /// <summary>The best score that a mission of this kind asks for; the event matters where every event has its own.</summary>
    public virtual int Score(MissionCondition kind, int eventID) => 0;
}

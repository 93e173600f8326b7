namespace Varno.Battle;

/// <summary>All that counts for one battle alone: whoever fights, who decides, and chance. Another battle begins with another one.</summary>
public sealed class Fight
{
    static Fight() => Statics.OnReset(Begin);

    /// <summary>The battle of this scene; outside a battle an empty one.</summary>
    public static Fight Now { get; private set; } = new();

    /// <summary>Forgets the old battle.</summary>
    public static void Begin() => Now = new();

    /// <summary>The heroes of those who play together.</summary>
    public RoomPlayers Room { get; } = new();
    public HostClock HostClock { get; } = new();
    public HitLimit HitLimit { get; } = new();
    /// <summary>The heroes, in the order they came.</summary>
    public List<VarnoCharacter> Players { get; } = [];
    /// <summary>The foes, in the order they came.</summary>
    public List<StageUpdate.EnemyCtrlID> Foes { get; } = [];
    /// <summary>Wardens who lie where they have fallen.</summary>
    public List<EnemyControllerBase> Fallen { get; } = [];
    /// <summary>Pets, rides and whatever else fights.</summary>
    public List<StageObjBase> Others { get; } = [];
    /// <summary>Every shot and area that is in play.</summary>
    public List<BulletBase> Bullets { get; } = [];
    /// <summary>Shots that all players must see alike.</summary>
    public List<SyncBullet> SyncBullets { get; } = [];
    /// <summary>All event points of the stage, and those that are stepped now.</summary>
    public List<EventPointBase> Events { get; } = [];
    public List<EventPointBase> Stepped { get; } = [];
    /// <summary>All that the stage's files have placed, by the numbers by which its players find them.</summary>
    public SortedDictionary<string, StageSLBase> Things { get; } = new(StringComparer.Ordinal);
    /// <summary>Rolls whatever decides the battle and is then told to others.</summary>
    public SRandom Chance { get; } = new(1);
    /// <summary>All players of a battle know it; their chance begins with it.</summary>
    public uint Seed
    {
        get;
        set => Chance.Seed(field = value);
    } = 1;
    /// <summary>The number that the next thing gets which others must find; smaller ones have a fixed meaning.</summary>
    public int NextNetId { get; set; } = 7;

    /// <summary>A fight is under way that holds the picture until its foes are beaten.</summary>
    public bool IsHeld => Events.Exists(static e => e is EnemyEventPoint { HoldsPicture: true });

    /// <summary>When a target may be hit by the same skill of the stage again, in seconds of play.</summary>
    internal Dictionary<(int Skill, Transform Target), double> Rests { get; } = [];

    /// <summary>Hangs behind the stage; some have none.</summary>
    public Moonlight? Moon { get; set; }

    /// <summary>No hit does harm to a hero.</summary>
    public bool HeroesAreSafe { get; set; }
    /// <summary>What blows through the whole stage, in thousandths a second.</summary>
    public VInt3 Wind { get; set; }
    /// <summary>What pulls at whoever falls, beside gravity; in thousandths a second, added every tick.</summary>
    public VInt3 ExtraGravity { get; set; }

    private readonly BulletBase.DmgStack[] _hits = [new(), new(), new(), new(), new(), new(), new(), new()];
    private int _hit;

    /// <summary>A record for the next hit that is worked out here. Each has its own, because a fighter may strike back while he is hit.</summary>
    public BulletBase.DmgStack Hit => _hits[_hit = (_hit + 1) % _hits.Length];

    /// <summary>The local player's hero; none until he is there.</summary>
    public VarnoCharacter? Hero
    {
        get
        {
            foreach (VarnoCharacter player in Players)
                if (player.IsLocalPlayer) return player;
            return null;
        }
    }

    /// <summary>One number for all that decides the battle: two devices agree for as long as theirs are equal.</summary>
    public ulong Hash()
    {
        var hash = new FightHash();
        hash.Add(GameLogicUpdateManager.GameFrame);
        hash.Add((long)Chance.State);
        foreach (VarnoCharacter hero in Players) hash.Add(hero, hero.Controller);
        foreach (StageUpdate.EnemyCtrlID foe in Foes)
            if (foe.mEnemy is { } enemy) hash.Add(enemy, enemy.Controller);
        foreach (BulletBase bullet in Bullets) hash.Add(bullet.Transform.Position);
        return hash.Value;
    }

    /// <summary>A seed out of a text, the same on every device.</summary>
    public static uint SeedOf(string text)
    {
        uint seed = 2166136261;
        foreach (char c in text) seed = unchecked((seed ^ c) * 16777619);
        return seed;
    }
}

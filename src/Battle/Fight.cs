namespace Varno.Battle;

/// <summary>All that counts for one battle alone: whoever fights, who decides, and chance. Another battle begins with another one.</summary>
public sealed class Fight
{
    /// <summary>The first number that things of a stage get; smaller ones have a fixed meaning.</summary>
    private const int FirstNetId = 7;

    static Fight() => Statics.OnReset(() => Now = new());

    /// <summary>The battle of this scene; outside a battle an empty one.</summary>
    public static Fight Now { get; internal set; } = new();

    /// <summary>The heroes, in the order they came.</summary>
    public List<VarnoCharacter> Players { get; } = [];
    /// <summary>The foes, in the order they came.</summary>
    public List<StageUpdate.EnemyCtrlID> Foes { get; } = [];
    /// <summary>Pets, rides and whatever else fights.</summary>
    public List<StageObjBase> Others { get; } = [];
    /// <summary>Every shot and area that is in play.</summary>
    public List<BulletBase> Bullets { get; } = [];
    /// <summary>Shots that all players must see alike.</summary>
    public List<SyncBullet> SyncBullets { get; } = [];
    /// <summary>All event points of the stage, and those that are stepped now.</summary>
    public List<EventPointBase> Events { get; } = [];
    public List<EventPointBase> Stepped { get; } = [];
    /// <summary>What goes when the stage ends.</summary>
    public List<SceneObject> EndNeedRemoveObjs { get; } = [];

    /// <summary>Rolls whatever decides the battle and is then told to others.</summary>
    public SRandom Chance { get; set; } = new(1);
    /// <summary>The number that the next thing gets which others must find.</summary>
    public int NextNetId { get; set; } = FirstNetId;
}

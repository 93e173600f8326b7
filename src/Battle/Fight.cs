namespace Varno.Battle;

/// <summary>All that counts for one battle alone: whoever fights, who decides, and chance. Another battle begins with another one.</summary>
public sealed class Fight
{
    static Fight() => Statics.OnReset(() => Now = new());

    /// <summary>The battle of this scene; outside a battle an empty one.</summary>
    public static Fight Now { get; internal set; } = new();

    /// <summary>The heroes, in the order they came.</summary>
    public List<VarnoCharacter> Players { get; } = [];
    /// <summary>The foes, in the order they came.</summary>
    public List<StageUpdate.EnemyCtrlID> Foes { get; } = [];
    /// <summary>Every shot and area that is in play.</summary>
    public List<BulletBase> Bullets { get; } = [];
    /// <summary>Rolls whatever decides the battle and is then told to others.</summary>
    public SRandom Chance { get; set; } = new(1);
    /// <summary>The last number given to something that others must find.</summary>
    public int LastNetId { get; set; }
}

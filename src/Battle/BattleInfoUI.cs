namespace Varno.Battle;

/// <summary>What a battle shows around the fight.</summary>
public partial class BattleInfoUI : VarnoUIBase
{
    /// <summary>The open one; none outside a battle.</summary>
    public static BattleInfoUI? Instance { get; private set; }

    static BattleInfoUI() => Statics.OnReset(() => Instance = null);

    /// <summary>The local player's energy.</summary>
    [Bound(Optional = true)] public Image? playersp;

    protected override void OnCreated()
    {
        base.OnCreated();
        Instance = this;
    }

    protected override void OnRemoved()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
        base.OnRemoved();
    }
}

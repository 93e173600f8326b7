namespace Varno.Battle;

public sealed partial class Phase
{
    internal bool Leans { get; private set; }
    internal bool HoldsDown { get; private set; }
    /// <summary>So many times as tall as usual he is to whatever hits him.</summary>
    internal float Tall { get; private set; } = 1;

    /// <summary>What is heard as long as it lasts.</summary>
    internal string? Hum { get; private set; }

    /// <summary>As long as it lasts that cue goes on, "..._lp"; the one that ends in "_stop" tells that it is over.</summary>
    public Phase Hums(string cue)
    {
        Hum = cue;
        return Enter(() => Owner.PlaySE("BossSE", cue));
    }

    /// <summary>As long as it lasts he leaves something of his own behind: "flour", "water", "iron", "clay", "bronze", "smoke", "wood", "fire" or "wind", each an effect "fxuse_trail_...".</summary>
    public Phase Trails(string stuff)
    {
        string effect = "fxuse_trail_" + stuff;
        return Each(() => { if (Owner.Motion.Velocity != VInt3.zero) FxManager.Instance.Play(effect, Owner.AimPosition, Quaternion.Identity); });
    }

    /// <summary>As long as it lasts he points along his way through the air.</summary>
    public Phase LeansAlong()
    {
        Leans = true;
        return Each(() => Owner.LeanAlong(Owner.Motion.Velocity.vec3));
    }

    /// <summary>As long as it lasts he points there, and looks to that side: list it behind what decides where that is.</summary>
    public Phase PointsAlong(Func<Vector3> way)
    {
        Leans = true;
        return Enter(Point).Each(Point);

        void Point() => Owner.PointAlong(way());
    }

    /// <summary>As long as it lasts he is easier to hit, up to far above his head.</summary>
    public Phase IsLarge() => Stretches(1.4f);

    /// <summary>As long as it lasts he is harder to hit: only below his chest.</summary>
    public Phase IsSmall() => Stretches(0.5f);

    private Phase Stretches(float tall)
    {
        Tall = tall;
        return Enter(() => Owner.Stretch(tall));
    }

    /// <summary>As long as it lasts nobody can jump. One can still walk or dash.</summary>
    public Phase BarsJump()
    {
        HoldsDown = true;
        return Each(static () => PhasedEnemy.LetJump(false));
    }
}

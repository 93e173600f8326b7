namespace Varno.Battle;

public abstract partial class BossController
{
    private const string Anew = "anew";

    /// <summary>A long move is for somebody else now: the host says for whom, and all copies go on with that phase. Asked in each tick until then.</summary>
    protected void AimAnew<S>(S status, int phase) where S : struct, Enum
    {
        if (!CheckHost()) return;
        Target = NextTarget();
        Decide(status, phase, Anew);
    }

    /// <summary>A phase in which he waits until he knows for whom his move goes on with the next one.</summary>
    protected Phase AimsAnew<S>(S status, int phase, int next, string? clip = null) where S : struct, Enum =>
        On(status, phase, clip).Each(() => AimAnew(status, next)).Until(static () => false);

    /// <summary>The phase with which a decision goes on; 0 for those that begin something.</summary>
    private int GoesOnWith => Heard is { sParam0: Anew } said ? said.nParam0 : 0;

    /// <summary>In each frame: what hangs from him, such as an arm, points there during that move. It turns there while he threatens, and back while he stands open.</summary>
    protected void Points<S>(S move, Transform part, Vector3 way) where S : struct, Enum
    {
        int status = Number(move);
        float played = Math.Clamp(Animator?.Current().NormalizedTime ?? 1, 0, 1), there = CheckActStatus(status, 0) ? played : CheckActStatus(status, 1) ? 1 : CheckActStatus(status, 2) ? 1 - played : 0;
        if (there > 0) part.Rotation = Quaternion.Slerp(part.Rotation, Rotations.FromTo(-Vector3.UnitY, way), there);
    }

    private const float Turns = 4;
    /// <summary>How much of the way there his arms have turned.</summary>
    private float _pointed;

    /// <summary>The same for whoever aims in phases of other numbers, or with both arms: so long as he does, each points at that place.</summary>
    protected void Points(bool aims, Vector3 there, params ReadOnlySpan<Transform> parts)
    {
        _pointed = Math.Clamp(_pointed + (aims ? Turns : -Turns) * GameTime.Delta, 0, 1);
        if (_pointed == 0) return;
        foreach (Transform part in parts) part.Rotation = Quaternion.Slerp(part.Rotation, Rotations.FromTo(-Vector3.UnitY, Vector3.Normalize((there - part.Position) with { Z = 0 })), _pointed);
    }

    /// <summary>In each frame: what looks ahead, such as a beak, looks up or down to there.</summary>
    protected void Nods(Transform part, Vector3 way) => part.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Side * SteadyMath.Atan2(way.Y, MathF.Abs(way.X))) * part.Rotation;
}

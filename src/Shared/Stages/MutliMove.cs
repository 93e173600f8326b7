using System.Numerics;

namespace Varno.Shared;

/// <summary>A point on the way of a map object, or an entry with a weight.</summary>
public sealed class MutliMove
{
    public Vector3 tMovePos;
    public float fMoveTime;
    /// <summary>The pause before it.</summary>
    public float fDT;
    public int nIntParam1;
}

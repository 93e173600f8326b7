using System.Numerics;

namespace Varno.Shared;

/// <summary>A way for foes.</summary>
public sealed class StagePatrolPathSL : IStageRecord
{
    public static StageObjType Type => StageObjType.PATROLPATH_OBJ;

    public int _iSetId;
    public bool _isLoop;
    public int _nMoveSpeed;
    public List<Vector3> _PatrolPaths = [];
}

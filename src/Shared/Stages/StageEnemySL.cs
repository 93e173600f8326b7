using System.Globalization;
using System.Numerics;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>A foe that waits in a stage.</summary>
public sealed class StageEnemySL : IStageRecord
{
    public static StageObjType Type => StageObjType.ENEMY_OBJ;

    public int GroupID;
    /// <summary>Looks to the left.</summary>
    public bool bBack;
    public bool bReBorn;
    public float fTimeReBorn = 1;
    public bool bBornAtStart;
    public int nSCEID;
    /// <summary>How it lives and dies, <see cref="StickWall"/>.</summary>
    public int nStickWall;
    public float fAiRange;
    public int _iPatrolPathId;
    public bool _bIsLoop;
    public List<Vector3> _lsPatrolPath = [];
    public int _nMoveSpeed, _nSummonEventId = 999;
    public float fAiRangeY, fAiOffsetX, fAiOffsetY;
    public int _nStageCustomType;
    public int[] _nStageCustomParams = new int[3];

    public string Save() => Type + string.Join(':',
    [
        Text(GroupID), Text(bBack), Text(bReBorn), Text(fTimeReBorn), Text(bBornAtStart), Text(nSCEID), Text(nStickWall), Text(fAiRange),
        Text(_iPatrolPathId), Text(_bIsLoop), string.Concat(_lsPatrolPath.Select(p => $"v{Text(p.X)}v{Text(p.Y)}v{Text(p.Z)}")), Text(_nMoveSpeed), Text(_nSummonEventId),
        Text(fAiRangeY), Text(fAiOffsetX), Text(fAiOffsetY), Text(_nStageCustomType), .. _nStageCustomParams.Select(Text),
    ]);

    public static StageEnemySL Load(string text)
    {
        var fields = new StageFields(Rest<StageEnemySL>(text).Split(':'));
        return new()
        {
            GroupID = fields.Int(), bBack = fields.Bool(), bReBorn = fields.Bool(), fTimeReBorn = fields.Float(1), bBornAtStart = fields.Bool(), nSCEID = fields.Int(),
            nStickWall = fields.Int(), fAiRange = fields.Float(), _iPatrolPathId = fields.Int(), _bIsLoop = fields.Bool(), _lsPatrolPath = Points(fields.Next()),
            _nMoveSpeed = fields.Int(), _nSummonEventId = fields.Int(999), fAiRangeY = fields.Float(), fAiOffsetX = fields.Float(), fAiOffsetY = fields.Float(),
            _nStageCustomType = fields.Int(), _nStageCustomParams = [fields.Int(), fields.Int(), fields.Int()],
        };
    }

    private static List<Vector3> Points(string text) =>
        [.. text.Split('v').Skip(1).Select(n => float.Parse(n, CultureInfo.InvariantCulture)).Chunk(3).Where(p => p.Length == 3).Select(p => new Vector3(p[0], p[1], p[2]))];
}

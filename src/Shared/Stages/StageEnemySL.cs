using System.Globalization;
using System.Numerics;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>A foe that waits in a stage.</summary>
public sealed class StageEnemySL : IStageRecord
{
    public static StageObjType Type => StageObjType.ENEMY_OBJ;

    public EnemySpawnData Who = new();
    public bool bReBorn;
    public float fTimeReBorn = 1;
    public bool bBornAtStart;

    public string Save() => Type + string.Join(':',
    [
        Text(Who.nID), Text(Who.bBack), Text(bReBorn), Text(fTimeReBorn), Text(bBornAtStart), Text(Who.nSCEID), Text(Who.nStickWall), Text(Who.fAiRange),
        Text(Who.lsPatrolPath.Count > 0), Text(Who.bIsLoop), string.Concat(Who.lsPatrolPath.Select(p => $"v{Text(p.X)}v{Text(p.Y)}v{Text(p.Z)}")), Text(Who.nMoveSpeed), Text(Who.nSummonEventId),
        Text(Who.fAiRangeY), Text(Who.fOffsetX), Text(Who.fOffsetY), Text(Who.nStageCustomType), .. Who.nStageCustomParams.Select(Text),
    ]);

    public static StageEnemySL Load(string text)
    {
        var fields = new StageFields(Rest<StageEnemySL>(text).Split(':'));
        var foe = new StageEnemySL();
        EnemySpawnData who = foe.Who;
        (who.nID, who.bBack, foe.bReBorn, foe.fTimeReBorn, foe.bBornAtStart) = (fields.Int(), fields.Bool(), fields.Bool(), fields.Float(1), fields.Bool());
        (who.nSCEID, who.nStickWall, who.fAiRange, _, who.bIsLoop) = (fields.Int(), fields.Int(), fields.Float(), fields.Next(), fields.Bool());
        (who.lsPatrolPath, who.nMoveSpeed, who.nSummonEventId) = (Points(fields.Next()), fields.Int(), fields.Int(999));
        (who.fAiRangeY, who.fOffsetX, who.fOffsetY) = (fields.Float(), fields.Float(), fields.Float());
        (who.nStageCustomType, who.nStageCustomParams) = (fields.Int(), [fields.Int(), fields.Int(), fields.Int()]);
        return foe;
    }

    private static List<Vector3> Points(string text) =>
        [.. text.Split('v').Skip(1).Select(n => float.Parse(n, CultureInfo.InvariantCulture)).Chunk(3).Where(p => p.Length == 3).Select(p => new Vector3(p[0], p[1], p[2]))];
}

using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Numbers kept in a stage.</summary>
public sealed class StageDataPointSL : IStageRecord
{
    public static StageObjType Type => StageObjType.DATAPOING_OBJ;

    public int nID, nType, nDifficulty;
    public int[] IntDatas = [];

    public string Save() => Type + string.Join(':', [Text(nID), Text(nType), Text(nDifficulty), Text(IntDatas.Length), .. IntDatas.Select(Text)]);

    public static StageDataPointSL Load(string text)
    {
        var fields = new StageFields(Rest<StageDataPointSL>(text).Split(':'));
        var point = new StageDataPointSL { nID = fields.Int(), nType = fields.Int(), nDifficulty = fields.Int() };
        var numbers = new List<int>();
        for (int n = fields.Int(); n > 0 && fields.More; n--) numbers.Add(fields.Int());
        point.IntDatas = [.. numbers];
        return point;
    }
}

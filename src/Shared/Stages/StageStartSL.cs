using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Where a stage puts its players.</summary>
public sealed class StageStartSL : IStageRecord
{
    public static StageObjType Type => StageObjType.START_OBJ;

    public int StartID;
    public bool bShowStartEffect = true, bMoveCamera, bShowReadyGo = true;
    /// <summary>Looks to the left.</summary>
    public bool bLookDir;
    /// <summary>Whoever is here for the first time hears this before he comes; 0 for nothing.</summary>
    public int nOpeningTalkID;
    /// <summary>In company only the member whose place in the list is its id begins here.</summary>
    public bool bOnlyGenerateOne;

    public string Save() => Type + string.Join(';', Text(StartID), Text(bShowStartEffect), Text(bMoveCamera), Text(bShowReadyGo), Text(bLookDir), Text(nOpeningTalkID), Text(bOnlyGenerateOne));

    /// <summary>A mere number is the id alone.</summary>
    public static StageStartSL Load(string text)
    {
        var fields = new StageFields((text.StartsWith(Type.ToString(), StringComparison.Ordinal) ? Rest<StageStartSL>(text) : text).Split(';'));
        return new()
        {
            StartID = fields.Int(), bShowStartEffect = fields.Bool(true), bMoveCamera = fields.Bool(), bShowReadyGo = fields.Bool(true), bLookDir = fields.Bool(),
            nOpeningTalkID = fields.Int(), bOnlyGenerateOne = fields.Bool(),
        };
    }
}

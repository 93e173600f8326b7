using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Where a stage puts its players.</summary>
public sealed class StageStartSL : IStageRecord
{
    /// <summary>A place in the list that nobody needs.</summary>
    private const string None = "0";

    public static StageObjType Type => StageObjType.START_OBJ;

    public int StartID;
    public bool bShowStartEffect = true, bMoveCamera, bShowReadyGo = true;
    /// <summary>Looks to the left.</summary>
    public bool bLookDir;
    /// <summary>In company only the member whose place in the list is its id begins here.</summary>
    public bool bOnlyGenerateOne;

    public string Save() => Type + string.Join(';', Text(StartID), Text(bShowStartEffect), Text(bMoveCamera), Text(bShowReadyGo), Text(bLookDir), None, Text(bOnlyGenerateOne));

    /// <summary>A mere number is the id alone.</summary>
    public static StageStartSL Load(string text)
    {
        var fields = new StageFields((text.StartsWith(Type.ToString(), StringComparison.Ordinal) ? Rest<StageStartSL>(text) : text).Split(';'));
        var start = new StageStartSL { StartID = fields.Int(), bShowStartEffect = fields.Bool(true), bMoveCamera = fields.Bool(), bShowReadyGo = fields.Bool(true), bLookDir = fields.Bool() };
        fields.Next();
        start.bOnlyGenerateOne = fields.Bool();
        return start;
    }
}

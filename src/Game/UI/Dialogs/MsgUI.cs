namespace Varno.Game;

/// <summary>One message and nothing else.</summary>
public class MsgUI : VarnoUIBase
{
    public static readonly ScreenId<MsgUI> Id = new("UI_Msg");

    [Bound] protected Text textMsg = null!;

    public void Setup(string msg) => textMsg.Value = msg;
}

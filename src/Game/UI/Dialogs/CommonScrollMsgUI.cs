namespace Varno.Game;

/// <summary>A long text to scroll through: rules, lists, news.</summary>
public class CommonScrollMsgUI : VarnoUIBase
{
    public static readonly ScreenId<CommonScrollMsgUI> Id = new("UI_CommonScrollMsg");

    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textMsg = null!;

    public void Setup(string title, string msg) => (textTitle.Value, textMsg.Value) = (title, msg.Replace("\\n", "\n"));
}

namespace Varno.Game;

/// <summary>A long text to scroll through: rules, lists, news.</summary>
public class CommonScrollMsgUI : VarnoUIBase
{
    public void Setup(string title, string msg) => Later.Call();
}

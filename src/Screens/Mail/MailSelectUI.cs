namespace Varno.Screens;

/// <summary>The letter box.</summary>
public class MailSelectUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}

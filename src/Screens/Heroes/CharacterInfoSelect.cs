namespace Varno.Screens.Heroes;

/// <summary>The crew.</summary>
public class CharacterInfoSelect : VarnoUIBase
{
    public void Setup() => Later.Call();
}

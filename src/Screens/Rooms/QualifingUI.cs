namespace Varno.Screens.Rooms;

/// <summary>The sparring season. It takes the loading screen away itself.</summary>
public class QualifingUI : VarnoUIBase, IFeatureScreen
{
    public void Setup() => Later.Call();
}

namespace Varno.Game;

/// <summary>The rules of the Lab.</summary>
public sealed partial class ResearchHelper : ManagedSingleton<ResearchHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    public bool DisplayHint => Later.Call<bool>();
}

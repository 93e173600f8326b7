namespace Varno.Game;

/// <summary>The inputs of every player in a battle.</summary>
public sealed class InputStorage : Singleton<InputStorage>
{
    public void AddInputData(string playerId) => Later.Call();
}

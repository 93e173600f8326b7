namespace Varno.Game.Account;

public static class AccountScreens
{
    public static readonly ScreenId<INameScreen> PlayerName = new("UI_InputPlayerName");
}

/// <summary>Asks for the player's name. Without one it proposes one.</summary>
public interface INameScreen { void Setup(Action<string>? callback, string name); }

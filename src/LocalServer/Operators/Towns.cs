namespace Varno.LocalServer.Operators;

/// <summary>The towns in which one can live. Each account has a player of its own in each of them; friends, guilds, rooms and events are common to all.</summary>
internal static class Towns
{
    public const int First = 1, Gate = 2;
    private const string Path = "game";

    /// <summary>With the keys of their names. New players begin in the first.</summary>
    public static readonly (int Id, string Name)[] All = [(First, "MAIN_STAGE_1"), (Gate, "MAIN_STAGE_2")];

    /// <summary>Where games send their requests to, below the server's address.</summary>
    public static string AddressOf(int town) => $"{Path}/{town}";

    /// <summary>Which town a request is meant for, by its address.</summary>
    public static int Of(string path) => path.Split('/') is [.., Path, var number, _] && int.TryParse(number, out int town) && Array.Exists(All, t => t.Id == town) ? town : First;
}

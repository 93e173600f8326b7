namespace Varno.Game;

/// <summary>Gives the framework's dictionary the name by which the game's records know it.</summary>
public static class Better
{
    /// <summary>A dictionary that neither boxes nor allocates for integer, enumeration and text keys: the platform's comparers see to that.</summary>
    public class Dictionary<TKey, TValue> : System.Collections.Generic.Dictionary<TKey, TValue> where TKey : notnull
    {
        public Dictionary() { }
    }
}

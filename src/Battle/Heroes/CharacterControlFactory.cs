namespace Varno.Battle;

/// <summary>Finds the class of a hero: it has his name, without blanks. The classes themselves are content.</summary>
public static class CharacterControlFactory
{
    /// <summary>Null for a hero who has no class, which is a fault of the content: he runs and shoots like all others.</summary>
    public static Type? GetCharacterControlType(int character)
    {
        string name = Data.CHARACTER_TABLE_DICT[character].s_NAME;
        Type? type = Find(name);
        if (type is null) Log.Error($"hero {character} has no class {name}");
        return type;
    }

    /// <summary>The class of whoever is called so.</summary>
    public static Type? Find(string name) => ComponentTypes.Find(name.Replace(" ", "", StringComparison.Ordinal), typeof(CharacterControlBase));
}

namespace Varno.Game;

/// <summary>An entry of the menu at the left of a screen, with the entries below it.</summary>
public sealed class StorageInfo(string L10nKey, bool IsNew = false, int SubCount = 0, CallbackObj? ClickCb = null, Func<object?[], bool>? isNewChecker = null, Func<object?[], bool>? isSuggestChecker = null)
{
    public string L10nKey { get; } = L10nKey;
    public bool IsNew { get; } = IsNew;
    /// <summary>The caller fills it.</summary>
    public StorageInfo[] Sub { get; } = new StorageInfo[SubCount];
    /// <summary>Called with the entry when it is chosen.</summary>
    public CallbackObj? ClickCb { get; set; } = ClickCb;
    public StorageInfo? Parent { get; set; }
    /// <summary>One of the theme's icons, for entries of the first rank.</summary>
    public string? Icon { get; init; }
    /// <summary>Whatever the screen wants to find here again; usually the name of a page.</summary>
    public object?[] Param { get; set; } = [];
    /// <summary>Seconds that it appears later than the first one.</summary>
    public float AnimAddDelay { get; set; }
    /// <summary>Where its name stands, when it isn't one of the interface's texts.</summary>
    public Dictionary<string, LOCALIZATION_TABLE>? Refl10nTable { get; set; }

    /// <summary>They tell by <see cref="Param"/> whether something new, or something worth a look, waits there.</summary>
    public Func<object?[], bool>? IsNewChecker { get; set; } = isNewChecker;
    public Func<object?[], bool>? IsSuggestChecker { get; set; } = isSuggestChecker;

    public bool UpdateNew() => IsNewChecker?.Invoke(Param) ?? false;
    public bool UpdateSuggest() => IsSuggestChecker?.Invoke(Param) ?? false;
}

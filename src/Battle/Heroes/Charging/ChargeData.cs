namespace Varno.Battle;

/// <summary>How the charge of a skill looks: from its start, and at each level.</summary>
public sealed record ChargeData(string Start, string Level1, string Level2, string Level3)
{
    public static readonly ChargeData Default = new("ChargeIdle", "ChargeLV1", "ChargeLV2", "ChargeLV3");

    /// <summary>The same in a hero's own colours, and shape if there are lines for him.</summary>
    public static ChargeData Of(string hero) => new($"ChargeIdle_{hero}", $"ChargeLV1_{hero}", $"ChargeLV2_{hero}", $"ChargeLV3_{hero}");

    /// <summary>A level without a look of its own keeps that of the level before it.</summary>
    internal string NameOf(int level) => level switch
    {
        0 => Start,
        1 => Level1,
        2 => Level2,
        _ => Level3.Length > 0 ? Level3 : Level2,
    };
}

/// <summary>How it sounds: a loop with its end, and what tells the second and the third level.</summary>
public sealed record ChargeSounds(string Sheet, string Loop, string Stop)
{
    private const string Battle = "BattleSE";

    public (string Sheet, string Cue) Level2 { get; init; } = (Battle, "bt_chargelv02");
    /// <inheritdoc cref="Level2"/>
    public (string Sheet, string Cue) Level3 { get; init; } = (Battle, "bt_chargelv03");
}

namespace Varno.Game;

/// <summary>Where the light of a swing lies on a model, when it starts and how fast it runs.</summary>
public readonly record struct SlashDataInfo(Vector3 Position, Vector3 Rotation, float Scale, float Delay, float Speed)
{
    /// <summary>For bodies with wide shoulders, in the order of <see cref="SlashEfx"/>.</summary>
    internal static readonly SlashDataInfo[] Male =
    [
        new(new(-0.2f, 0.93f, 0.25f), new(-36.41f, 41.27f, 146), 1.2f, 0, 2.25f),
        new(new(0.47f, 0.96f, 0), new(85.73f, 0, 92.1f), 1.2f, 0.1f, 1.8f),
        new(new(0.3f, 0.7f, 0), new(-91.1f, 29.9f, 70.45f), 1.2f, 0.1f, 1.8f),
        new(new(0.2f, 1, 0), new(71.2f, -57.4f, 51.9f), 1.2f, 0.1f, 1.8f),
        new(new(0.61f, 1.69f, -0.5f), new(-180, 180, -80), 1.2f, 0.1f, 1.8f),
        new(new(0.3f, 0.5f, -0.5f), new(0, 0, 160), 1, 0, 1.2f),
    ];

    /// <summary>For slighter bodies.</summary>
    internal static readonly SlashDataInfo[] Female =
    [
        Male[0],
        Male[1],
        new(new(0.2f, 1, -0.5f), new(-40, 0, 170), 1, 0, 1.8f),
        new(new(0.47f, 1.29f, 0), new(0, 180, -75.38f), 1, 0, 1.5f),
        new(new(0.21f, 1.8f, -1), new(0, 0, 58.28f), 1, 0.1f, 1.5f),
        Male[5],
    ];
}

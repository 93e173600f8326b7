namespace Varno.Engine;

/// <summary>What the text of an effect tells the game about it: how long it lasts, its sounds, the class that plays it.</summary>
public sealed class EffectInfo : Component
{
    /// <summary>Seconds until it is over and can be used again.</summary>
    [TemplateField] public float TimeBackToPool { get; set; } = 1;
    /// <summary>Its particles go on until they are stopped.</summary>
    [TemplateField] public bool Loops { get; set; }
    /// <summary>The class that plays it; empty for the usual one.</summary>
    [TemplateField] public string ClassName { get; set; } = "";
    /// <summary>Pairs of a cue sheet and a cue, played at its start.</summary>
    [TemplateField] public string[] Sounds { get; set; } = [];
    /// <summary>The same for its end.</summary>
    [TemplateField] public string[] EndSounds { get; set; } = [];
    /// <summary>How far a shot that looks like it hits around its middle; 0 as far as most do.</summary>
    [TemplateField] public float HitRadius { get; set; }
}

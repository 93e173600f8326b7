namespace Varno.Game;

/// <summary>What is heard of a place from time to time, such as water, a gull or a bell.</summary>
public sealed class Murmur : Component
{
    private float _rest;

    /// <summary>A cue of the sheet for battles.</summary>
    [TemplateField] public string Cue { get; set; } = "";
    /// <summary>The least and the most seconds that lie between two.</summary>
    [TemplateField] public Vector2 Every { get; set; } = new(6, 12);

    protected override void OnFrame()
    {
        if ((_rest -= GameTime.Delta) > 0) return;
        _rest = LooseRandom.Range(Every.X, Every.Y);
        AudioManager.Instance.Play(AudioManager.BATTLE_SE, Cue);
    }
}

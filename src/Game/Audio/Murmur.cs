namespace Varno.Game;

/// <summary>What is heard of a place from time to time, such as water, a gull or a bell.</summary>
public sealed class Murmur : Component
{
    private double _next;

    /// <summary>A cue of the sheet for battles.</summary>
    [TemplateField] public string Cue { get; set; } = "";
    /// <summary>The least and the most seconds that lie between two.</summary>
    [TemplateField] public Vector2 Every { get; set; } = new(6, 12);

    protected override void OnFrame()
    {
        if (GameTime.Scenery < _next) return;
        // Nobody hears it at once: a place is seen first.
        bool isFirst = _next == 0;
        _next = GameTime.Scenery + LooseRandom.Range(Every.X, Every.Y);
        if (isFirst) return;
        AudioManager.Instance.Play(AudioManager.BATTLE_SE, Cue);
    }
}

namespace Varno.Game;

/// <summary>What is heard of a place from time to time, such as water, a gull or a bell.</summary>
public sealed class Murmur : Component
{
    private double _next;

    /// <summary>A cue of the sheet for battles.</summary>
    [TemplateField] public string Cue { get; set; } = "";
    /// <summary>The least and the most seconds that lie between two.</summary>
    [TemplateField] public Vector2 Every { get; set; } = new(6, 12);

    // A place is seen first, and then heard.
    protected override void OnStarted() => Rest();

    protected override void OnFrame()
    {
        if (GameTime.Scenery < _next) return;
        Rest();
        AudioManager.Instance.Play(AudioManager.BATTLE_SE, Cue);
    }

    private void Rest() => _next = GameTime.Scenery + LooseRandom.Range(Every.X, Every.Y);
}

namespace Varno.Screens.Heroes;

/// <summary>Tiri beside a screen's content, and what she says, letter by letter.</summary>
public sealed class StandTalk : Component
{
    private const float LetterTime = 0.05f;
    /// <summary>Unseen, between letters at which no line ends.</summary>
    private const char Joiner = '\u2060';

    /// <summary>Whether Tiri wears her glasses.</summary>
    [TemplateField] public bool WithGlasses { get; set; }

    [Bound] private RectTransform stParent = null!;
    [Bound] private SceneObject goDialog = null!;
    [Bound] private Text textDialog = null!;

    private StandNaviDb? _tiri;
    private Routine? _speech;
    private int _mood;

    /// <summary>Whether the words are on show; she stays.</summary>
    public bool IsTalking { set => goDialog.IsOn = value; }

    public void ShowTiri()
    {
        if (Exists(_tiri)) return;
        StandNaviDb.Load(stParent, tiri =>
        {
            if (tiri is null) return;
            _tiri = tiri;
            tiri.Transform.LocalScale = new(stParent.Rect.Height / tiri.SceneObject.Rect!.Rect.Height);
            tiri.WithGlasses = WithGlasses;
            tiri.Play(_mood, 1);
        });
    }

    /// <param name="mood">Tiri's motion to it.</param>
    public void Say(string text, int mood = 0)
    {
        if (_speech is { } before) StopRoutine(before);
        _speech = StartRoutine(Type(text));
        _mood = mood;
        _tiri?.Play(mood, 1);
    }

    private IEnumerator<Wait?> Type(string text)
    {
        for (int shown = 0; shown <= text.Length; shown++)
        {
            if (shown > 0 && text[shown - 1] == Joiner) continue;
            // What is yet to come holds its place, so that no word jumps to the next line.
            textDialog.Value = shown < text.Length ? $"{text[..shown]}<color=#00000000>{text[shown..]}</color>" : text;
            yield return Wait.Seconds(LetterTime);
        }
    }
}

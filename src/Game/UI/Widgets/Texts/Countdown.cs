using System.Globalization;

namespace Varno.Game;

/// <summary>Counts a text down to a moment of the server's clock, red in the last minute, and tells when it has come.</summary>
public sealed class Countdown : Component
{
    private const long Day = 86400, Hour = 3600, Minute = 60;

    [TemplateField] public Color Usual = Color.White, Hurry = Color.White;
    /// <summary>A text with a place for the time; the time alone without it.</summary>
    [TemplateField] public string Key = "";

    private long _end;
    private Action? _ended;
    private Text? _text;

    /// <summary>Begins anew; a moment that has passed is told at once.</summary>
    public void Begin(long end, Action? ended = null)
    {
        (_end, _ended) = (end, ended);
        CancelCalls(nameof(Tick));
        CallLater(nameof(Tick), 1, 1);
        Tick();
    }

    public void Stop()
    {
        CancelCalls(nameof(Tick));
        _ended = null;
    }

    public void Tick()
    {
        long left = Math.Max(0, _end - VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        _text ??= SceneObject.Get<Text>()!;
        string time = Of(left);
        _text.Value = Key.Length > 0 ? ShortNames.Texts.GetStr(Key, time) : time;
        _text.Color = left <= Minute ? Hurry : Usual;
        if (left > 0) return;
        Action? ended = _ended;
        Stop();
        ended?.Invoke();
    }

    /// <summary>Days in words, less as a clock shows it.</summary>
    public static string Of(long seconds) => seconds >= Day ? VarnoGameUtility.GetTimeText(seconds)
        : TimeSpan.FromSeconds(seconds).ToString(seconds >= Hour ? @"h\:mm\:ss" : @"m\:ss", CultureInfo.InvariantCulture);
}

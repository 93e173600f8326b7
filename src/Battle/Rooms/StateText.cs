using System.Globalization;
using System.Text;

namespace Varno.Battle;

/// <summary>Something of a battle that goes on while a player is away.</summary>
public interface ICatchesUp
{
    /// <summary>Passes all that changes on it, always in the same order. With the host this writes it down; with whoever comes back it takes it over.</summary>
    void Pass(StateText state);
}

/// <summary>How things stand, as text. One list of values writes it and reads it, so that nothing is told that nobody hears.</summary>
public sealed class StateText
{
    private const char Between = ';';

    private readonly StringBuilder _written = new();
    private readonly string[] _told = [];
    private int _next;

    /// <summary>To write down how things stand here.</summary>
    public StateText() { }

    /// <summary>To take over what was written.</summary>
    public StateText(string told) => (IsTold, _told) = (true, told.Split(Between));

    /// <summary>The values come from the host.</summary>
    public bool IsTold { get; }
    /// <summary>Everything that was written has been read.</summary>
    public bool IsOver => _next == _told.Length - 1;

    public override string ToString() => _written.ToString();

    private string Pass(string own, bool isPlain)
    {
        if (!IsTold)
        {
            _written.Append(isPlain ? own : Uri.EscapeDataString(own)).Append(Between);
            return own;
        }
        if (_next >= _told.Length - 1) throw new FormatException("the host has told less than this");
        string told = _told[_next++];
        return isPlain ? told : Uri.UnescapeDataString(told);
    }

    /// <summary>A value as it stands here; back comes what holds from now on.</summary>
    public string Pass(string own) => Pass(own, isPlain: false);
    /// <inheritdoc cref="Pass(string)"/>
    public int Pass(int own) => int.Parse(Pass(own.ToString(CultureInfo.InvariantCulture), isPlain: true), CultureInfo.InvariantCulture);
    /// <inheritdoc cref="Pass(string)"/>
    public bool Pass(bool own) => Pass(own ? 1 : 0) != 0;
    /// <inheritdoc cref="Pass(string)"/>
    public T Pass<T>(T own) where T : struct, Enum => (T)Enum.ToObject(typeof(T), Pass(Convert.ToInt32(own, CultureInfo.InvariantCulture)));
    /// <inheritdoc cref="Pass(string)"/>
    public Vector2 Pass(Vector2 own) => new(Pass(own.X), Pass(own.Y));
    /// <inheritdoc cref="Pass(string)"/>
    public Vector3 Pass(Vector3 own) => new(Pass(own.X), Pass(own.Y), Pass(own.Z));
    /// <inheritdoc cref="Pass(string)"/>
    public float Pass(float own)
    {
        float now = float.Parse(Pass(own.ToString(CultureInfo.InvariantCulture), isPlain: true), CultureInfo.InvariantCulture);
        return float.IsFinite(now) ? now : throw new FormatException("no number of a battle is endless");
    }

    /// <summary>Where something is.</summary>
    public void Pass(Transform place)
    {
        Vector3 now = Pass(place.Position);
        if (IsTold) place.Position = now;
    }

    /// <summary>How many of something follow; never more than a battle can hold.</summary>
    public int Count(int own) => Pass(own) is >= 0 and <= 10_000 and var count ? count : throw new FormatException("nobody has so many");

    /// <summary>Others that change, in their order. There are as many here as there.</summary>
    public void Pass<T>(IReadOnlyList<T> all, Action<T> each)
    {
        if (Count(all.Count) != all.Count) throw new FormatException($"there are {all.Count} here");
        foreach (T one in all) each(one);
    }
}

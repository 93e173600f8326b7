namespace Varno.Engine;

/// <summary>Lets the names of controls that stand beside each other shrink together, so that all keep one size.</summary>
public sealed class SizeGroup : Component
{
    private readonly List<Text> _texts = [];
    private float _shown = 1;

    internal void Join(Text text)
    {
        if (!_texts.Contains(text)) _texts.Add(text);
    }

    internal void Leave(Text text)
    {
        if (_texts.Remove(text)) Renew();
    }

    /// <summary>How far the longest of them has to shrink.</summary>
    internal float Factor()
    {
        float least = 1;
        foreach (Text t in _texts) least = MathF.Min(least, t.OwnFactor);
        if (least != _shown) Renew();
        return _shown = least;
    }

    private void Renew()
    {
        foreach (Text t in _texts) t.MarkDirty();
    }
}

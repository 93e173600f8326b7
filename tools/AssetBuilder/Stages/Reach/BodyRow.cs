using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>A set of places across the whole stage where a body can be, a bit for each step that a walking hero makes in a tick.</summary>
internal readonly struct BodyRow(int length)
{
    private readonly ulong[] _bits = new ulong[(length + 63) / 64];

    public bool IsEmpty => _bits.AsSpan().IndexOfAnyExcept(0ul) < 0;

    public void Add(int place)
    {
        if ((uint)place < (uint)(_bits.Length * 64)) _bits[place >> 6] |= 1ul << (place & 63);
    }

    public BodyRow Copy()
    {
        var copy = new BodyRow(_bits.Length * 64);
        _bits.CopyTo(copy._bits.AsSpan());
        return copy;
    }

    public void Add(in BodyRow other)
    {
        for (int i = 0; i < _bits.Length; i++) _bits[i] |= other._bits[i];
    }

    public void Remove(in BodyRow other)
    {
        for (int i = 0; i < _bits.Length; i++) _bits[i] &= ~other._bits[i];
    }

    public void Keep(in BodyRow other)
    {
        for (int i = 0; i < _bits.Length; i++) _bits[i] &= other._bits[i];
    }

    /// <summary>All of them one step to the right, or to the left.</summary>
    public BodyRow Step(int side)
    {
        var moved = new BodyRow(_bits.Length * 64);
        for (int i = 0; i < _bits.Length; i++)
            moved._bits[i] = side > 0 ? _bits[i] << 1 | (i > 0 ? _bits[i - 1] >> 63 : 0) : _bits[i] >> 1 | (i + 1 < _bits.Length ? _bits[i + 1] << 63 : 0);
        return moved;
    }

    public IEnumerable<int> Places
    {
        get
        {
            for (int i = 0; i < _bits.Length; i++)
                for (ulong left = _bits[i]; left != 0; left &= left - 1) yield return i * 64 + BitOperations.TrailingZeroCount(left);
        }
    }
}

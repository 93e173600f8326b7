using System.Numerics;

namespace Varno.Engine;

/// <summary>Two shapes that touch, seen from one of them.</summary>
public readonly record struct Contact2D(Collider2D Self, Collider2D Other, Vector2 Point);

/// <summary>A component that wants to know what the colliders on its object touch; a body hears of all its colliders.</summary>
public interface IContactHandler2D
{
    /// <summary>The layers it wants to hear of. A narrow mask saves work where there are many shapes.</summary>
    int ContactMask => -1;
    /// <summary>The two have begun to touch.</summary>
    void Begin(in Contact2D contact);
    /// <summary>They still do; told in every pass while a body is awake.</summary>
    void Stay(in Contact2D contact);
    /// <summary>They no longer do, or one of them is off, gone or on another layer.</summary>
    void End(in Contact2D contact);
}

/// <summary>The contact pass: finds all pairs first, then tells the handlers, who may change the world as they like.</summary>
public static partial class Physics2D
{
    private struct Pair : IComparable<Pair>
    {
        public Collider2D A, B;             // A is the older one
        public int LayerA, LayerB;
        public bool IsTold;

        public readonly int CompareTo(Pair o) =>
            A.InstanceId != o.A.InstanceId ? A.InstanceId.CompareTo(o.A.InstanceId) : B.InstanceId.CompareTo(o.B.InstanceId);
    }

    private static Pair[] _pairs = new Pair[128], _before = new Pair[128];
    private static int _pairCount, _beforeCount;
    /// <summary>What handlers on each layer want to hear of, and the layers that want to hear of it; found anew in every pass.</summary>
    private static readonly int[] _wants = new int[32], _wantedBy = new int[32];

    private static void ClearContacts()
    {
        Array.Clear(_pairs);
        Array.Clear(_before);
        _pairCount = _beforeCount = 0;
    }

    /// <summary>One pass, at the end of each step.</summary>
    internal static void ContactPass()
    {
        Settle();
        (_pairs, _before) = (_before, _pairs);
        (_pairCount, _beforeCount) = (0, _pairCount);
        AskAll();
        foreach (Collider2D c in Grid.InPlay)
            if ((c.Wants | _wantedBy[BitOperations.TrailingZeroCount(c.LayerBit)]) is not 0 and var layers && IsAwake(c)) FindPairs(c, c.Body!, layers);
        _pairs.AsSpan(0, _pairCount).Sort();

        // Merge the old list with the new one: both are in order.
        int found = _pairCount;
        for (int i = 0, j = 0; i < found || j < _beforeCount;)
        {
            int order = i == found ? 1 : j == _beforeCount ? -1 : _pairs[i].CompareTo(_before[j]);
            if (order < 0) Tell(ref _pairs[i++], isNew: true);
            else if (order > 0) EndOrKeep(ref _before[j++]);
            else
            {
                bool sameLayers = _pairs[i].LayerA == _before[j].LayerA && _pairs[i].LayerB == _before[j].LayerB;
                if (!sameLayers) End(_before[j]);
                _pairs[i].IsTold = sameLayers && _before[j].IsTold;
                Tell(ref _pairs[i], isNew: !_pairs[i].IsTold);
                i++;
                j++;
            }
        }
        if (_pairCount > found) _pairs.AsSpan(0, _pairCount).Sort();
        Array.Clear(_before, 0, _beforeCount);
    }

    private static bool IsAwake(Collider2D c) => c.Body is { Counts: true, IsAwake: true };

    /// <summary>Who wants to hear of whom: most shapes lie near many others and care for none of them.</summary>
    private static void AskAll()
    {
        Array.Clear(_wants);
        foreach (Collider2D c in Grid.InPlay)
        {
            c.Wants = WantsOf(c.SceneObject);
            if (c.Body is { } body && !ReferenceEquals(body.SceneObject, c.SceneObject)) c.Wants |= WantsOf(body.SceneObject);
            _wants[BitOperations.TrailingZeroCount(c.LayerBit)] |= c.Wants;
        }
        Array.Clear(_wantedBy);
        for (int by = 0; by < 32; by++)
            for (int left = _wants[by]; left != 0; left &= left - 1) _wantedBy[BitOperations.TrailingZeroCount(left)] |= 1 << by;
    }

    private static int WantsOf(SceneObject o)
    {
        int mask = 0;
        foreach (IContactHandler2D handler in o.ContactHandlers) mask |= handler.ContactMask;
        return mask;
    }

    /// <param name="layers">Of those whom it wants to hear of, or who want to hear of it.</param>
    private static void FindPairs(Collider2D c, Body2D body, int layers)
    {
        if (!c.TakesPart) return;
        int near = Grid.Near(c.Shape.Min, c.Shape.Max, layers, ref _near);
        for (int i = 0; i < near; i++)
        {
            Collider2D other = _near[i];
            if ((c.Wants & other.LayerBit) == 0 && (other.Wants & c.LayerBit) == 0 || ReferenceEquals(other.Body, body)) continue;
            bool older = c.InstanceId < other.InstanceId;
            // Two awake bodies find each other twice; once is enough.
            if (!older && IsAwake(other)) continue;
            if (!c.IsTrigger && !other.IsTrigger && !body.FullKinematicContacts && other.Body is not { Counts: true, FullKinematicContacts: true }) continue;
            if (!Convex.Touch(c.Shape, other.Shape)) continue;
            Add(new Pair { A = older ? c : other, B = older ? other : c, LayerA = older ? c.LayerBit : other.LayerBit, LayerB = older ? other.LayerBit : c.LayerBit });
        }
    }

    private static void Add(in Pair pair)
    {
        if (_pairCount == _pairs.Length) Array.Resize(ref _pairs, _pairCount * 2);
        _pairs[_pairCount++] = pair;
    }

    private static void Tell(ref Pair pair, bool isNew)
    {
        // An earlier handler of this pass may have switched one of them off; then nobody hears of it.
        if (!pair.A.IsWorking || !pair.B.IsWorking) return;
        pair.IsTold = true;
        Report(pair, isNew ? Phase.Begin : Phase.Stay);
    }

    /// <summary>A pair whose bodies sleep stays as it is; any other that was not found again has ended.</summary>
    private static void EndOrKeep(ref Pair pair)
    {
        bool rests = pair.A.IsWorking && pair.B.IsWorking && pair.A.TakesPart && pair.B.TakesPart
            && pair.A.LayerBit == pair.LayerA && pair.B.LayerBit == pair.LayerB && !IsAwake(pair.A) && !IsAwake(pair.B);
        if (rests) Add(pair);
        else End(pair);
    }

    private static void End(in Pair pair)
    {
        if (pair.IsTold) Report(pair, Phase.End);
    }

    private enum Phase { Begin, Stay, End }

    private static void Report(in Pair pair, Phase phase)
    {
        ref readonly Convex a = ref pair.A.Shape, b = ref pair.B.Shape;
        Vector2 point = (Vector2.Max(a.Min, b.Min) + Vector2.Min(a.Max, b.Max)) / 2;
        Report(new Contact2D(pair.A, pair.B, point), phase);
        Report(new Contact2D(pair.B, pair.A, point), phase);
    }

    private static void Report(in Contact2D contact, Phase phase)
    {
        SceneObject own = contact.Self.SceneObject;
        Report(own, contact, phase);
        if (contact.Self.Body is { } body && !ReferenceEquals(body.SceneObject, own)) Report(body.SceneObject, contact, phase);
    }

    private static void Report(SceneObject o, in Contact2D contact, Phase phase)
    {
        for (int i = 0; i < o.ContactHandlers.Length && o.IsOnInHierarchy; i++)
        {
            IContactHandler2D handler = o.ContactHandlers[i];
            // Whoever was met may have changed to a layer that nobody here asks for: that he has gone is told all the same.
            if (!EngineObject.Exists(handler) || phase != Phase.End && (handler.ContactMask & contact.Other.LayerBit) == 0) continue;
            try
            {
                if (phase == Phase.Begin) handler.Begin(contact);
                else if (phase == Phase.Stay) handler.Stay(contact);
                else handler.End(contact);
            }
            catch (Exception e) { Log.Error($"{handler.GetType().Name}, a contact", e); }
        }
    }
}

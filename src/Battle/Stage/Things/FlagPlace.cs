using System.Globalization;

namespace Varno.Battle;

/// <summary>A place that two teams want. Whoever is there alone for a while wins it, and it earns points until the others do. The host says when; everybody else watches whether that can be.</summary>
internal sealed class FlagPlace(MapObjEvent map) : MapThing(map)
{
    private const string Sheet = "BattleSE";
    /// <summary>Seconds between two words of the host about whose it is, and by which they may come late.</summary>
    private const float TellEvery = 1, Late = 1.5f;
    /// <summary>Two are faster than one, and three than two. More of them only get in each other's way.</summary>
    private static readonly float[] Paces = [1, 1, 1.3f, 2];

    private readonly float[] _progress = new float[2];
    /// <summary>The same as far as one sees it. Who doesn't lead is told that once a second.</summary>
    private readonly float[] _shown = new float[2];
    private int _owner;
    private float _held, _sinceTold;
    private bool _isFilling;
    private (int Taker, float Part, int Owner) _seen = (-1, 0, 0);

    private MutliMove Winning => Map.Lists.listMutliMove.ElementAtOrDefault(0) ?? new();
    private MutliMove Holding => Map.Lists.listMutliMove.ElementAtOrDefault(1) ?? new();

    public override void Settle() => Begin(null);

    public override void Begin(Transform? cause)
    {
        (_owner, Map.IsRunning, Map.bCheckAble) = (Data.nType, true, false);
        Show();
    }

    public override void Run()
    {
        Span<int> there = stackalloc int[2];
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (IsThere(hero)) there[TeamOf(hero) - 1]++;
        bool fills = false;
        for (int i = 0; i < 2 && !(there[0] > 0 && there[1] > 0); i++)
        {
            if (i + 1 == _owner) continue;
            float more = there[i] > 0 ? Step * Paces[Math.Min(there[i], Paces.Length - 1)] : -Step;
            (_progress[i], _shown[i]) = (MathF.Max(0, _progress[i] + more), MathF.Max(0, _shown[i] + more));
            fills |= there[i] > 0;
        }
        if (fills != _isFilling) Map.SoundSource.PlaySE(Sheet, fills ? "bt_pvp01_lp" : "bt_pvp01_stop");
        _isFilling = fills;
        ShowBar();
        int best = _progress[1] > _progress[0] ? 1 : 0;
        if (_progress[best] > Winning.fMoveTime + (StageUpdate.bIsHost ? 0 : Late)) Take(best + 1);
        else if ((_held += Step) >= Holding.fMoveTime && Holding.fMoveTime > 0)
        {
            _held -= Holding.fMoveTime;
            Earn(Holding.nIntParam1);
        }
        if ((_sinceTold += Step) >= TellEvery) Tell();
    }

    private void Tell()
    {
        _sinceTold = 0;
        Map.TellEvent(string.Create(CultureInfo.InvariantCulture, $"{_owner},{_progress[0]:0.00},{_progress[1]:0.00}"));
    }

    private bool IsThere(VarnoCharacter hero) =>
        hero is { bIsNpcCpy: false, Hp: > 0 } && StageResManager.CheckBoundsIntersectNoZEffect(Map.SceneObject.Get<BoxCollider2D>()!.Bounds, hero.Controller.Collider2D.Bounds);

    private static int TeamOf(VarnoCharacter hero) => Math.Clamp(VarnoBattleServerManager.Instance.GetPlayerTeam(hero.sPlayerID), 1, 2);

    private void Earn(int points) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_INFLAG_RANGE, _owner, points);

    /// <summary>Whoever doesn't lead rather counts too much for his rivals than too little.</summary>
    private float Spare => StageUpdate.bIsHost || _owner == 0 ? 0 : _owner == VarnoBattleServerManager.Instance.GetMainPlayerTeam() ? -Late : Late;

    private void Take(int owner)
    {
        (_owner, _progress[0], _progress[1], _shown[0], _shown[1]) = (owner, 0, 0, 0, 0);
        _held = Spare;
        Map.SoundSource.PlaySE(Sheet, "bt_pvp02");
        // Every game begins with its own player, and all name the same one.
        if (Fight.Now.Players.Where(hero => TeamOf(hero) == owner && IsThere(hero)).MinBy(hero => hero.sPlayerID, StringComparer.Ordinal) is { } taker) VarnoBattleServerManager.Instance.ShowFlagReport(taker.sPlayerID);
        Show();
        Tell();
        Earn(Winning.nIntParam1);
    }

    public override void Hear(string[] what)
    {
        if (int.Parse(what[0], CultureInfo.InvariantCulture) is (1 or 2) and var owner && owner != _owner && _progress[owner - 1] > Winning.fMoveTime - Late) Take(owner);
        for (int i = 0; i < 2 && what.Length > 2; i++)
            if (float.TryParse(what[i + 1], NumberStyles.Float, CultureInfo.InvariantCulture, out float told) && told is >= 0 and < 1000) _shown[i] = told;
    }

    public override void Pass(StateText state)
    {
        (_owner, _held, _progress[0], _progress[1]) = (state.Pass(_owner), state.Pass(_held), state.Pass(_progress[0]), state.Pass(_progress[1]));
        if (!state.IsTold) return;
        (_shown[0], _shown[1]) = (_progress[0], _progress[1]);
        _held += Spare;
        Show();
    }

    /// <summary>Everybody sees his own team's flag in the first colour.</summary>
    private static int SideOf(int owner) => VarnoBattleServerManager.Instance.SideOf(owner);

    /// <summary>Each owner has a part that is seen only while the place is his.</summary>
    private void Show()
    {
        foreach (MutliAni part in Map.Lists.listMutliAni)
            if (Map.Transform.Find(part.aniName) is { } look) look.SceneObject.IsOn = part.nIntParam1 == SideOf(_owner);
    }

    /// <summary>How much is still missing for whoever is taking it. The light turns from its owner's colour to his.</summary>
    private void ShowBar()
    {
        int taker = _shown[1] > _shown[0] ? 1 : 0;
        float part = Math.Clamp(_shown[taker] / MathF.Max(Step, Winning.fMoveTime), 0, 1);
        if ((taker, part, _owner) == _seen) return;
        _seen = (taker, part, _owner);
        if (Map.Transform.Find("light") is { } light) Color(light, Vector4.Lerp(ColorOf(_owner), ColorOf(taker + 1), part));
        if (Map.Transform.Find("bar") is not { } bar) return;
        bar.SceneObject.IsOn = part > 0;
        bar.LocalScale = bar.LocalScale with { X = part };
        if (part > 0) Color(bar, ColorOf(taker + 1));

        static void Color(Transform part, Vector4 color) => part.SceneObject.GetBelow<TileRenderer>(includeOff: true)?.SceneObject.GetOrAdd<Wreck>().Tint(color);
    }

    private Vector4 ColorOf(int owner) =>
        Map.Lists.listMutliAni.Find(part => part.nIntParam1 == SideOf(owner)) is { nIntParam2: not 0 and var rgb } ? new Vector4(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255, 255) / 255 : Vector4.One;
}

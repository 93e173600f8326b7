namespace Varno.Battle;

/// <summary>Brings its players back to safe ground: whoever has fallen in it, enters it, or was pushed off his way there.</summary>
public sealed class StageRebounEvent : EventPointBase
{
    [Flags] private enum Marks { None = 0, WhoeverEnters = 1, WaitsForLife = 2, AsksLater = 4 }

    private const float Reach = 12;

    private readonly HashSet<string> _returning = [];

    public StageRebounSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGEREBORN_OBJ;
    public override bool IsNeedClip() => false;
    private bool Is(Marks mark) => ((Marks)Data.nBitParam & mark) != 0;

    /// <summary>Whoever is on his way back is told with the heroes.</summary>
    protected override void PassOwn(StateText state) { }

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<StageRebounSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
    }

    protected override void Init()
    {
        this.HearAlways<VarnoCharacter, bool>(EventManager.ID.STAGE_PLAYER_DESTROY_ED, OnFallen);
        this.HearAlways<VarnoCharacter, Vector3>(EventManager.ID.STAGE_REBORNEVENT, GoRebornPos);
    }

    /// <summary>On every client, for every player.</summary>
    protected override void UpdateEvent()
    {
        if (!Is(Marks.WhoeverEnters) || EventB2D is not { } box) return;
        Bounds area = box.Bounds;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
            if (!players[i].UsingVehicle && players[i].IsCanTriggerEvent() && StageResManager.CheckBoundsIntersectNoZEffect(area, players[i].Controller.Collider2D.Bounds)) OnEvent(players[i].Transform);
    }

    private bool Contains(Vector3 at) => EventB2D!.Bounds is var area && at.X >= area.Min.X && at.X <= area.Max.X && at.Y >= area.Min.Y && at.Y <= area.Max.Y;

    /// <summary>A fight that has begun meanwhile may have taken him along. Whoever has only walked on doesn't get away.</summary>
    private bool IsStillHere(VarnoCharacter hero) =>
        Is(Marks.WhoeverEnters) ? Vector3.Distance(hero.Transform.Position, EventB2D!.Bounds.Center) < Reach + EventB2D.Bounds.Size.Length() : Contains(hero.Transform.Position);

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (TriggerTransform?.SceneObject.Get<VarnoCharacter>() is { } hero && _returning.Add(hero.sNetSerialID)) StartRoutine(Return(hero));
    }

    private void OnFallen(VarnoCharacter hero, bool leaves)
    {
        if (!leaves && Contains(hero.Transform.Position)) OnEvent(hero.Transform);
    }

    private IEnumerator<Wait?> Return(VarnoCharacter hero)
    {
        Call(Data.nRebornEventID, hero);
        bool isOwn = hero.sPlayerID == GameServerService.Instance.PlayerIdentify, asksLater = Is(Marks.AsksLater) && hero.IsLocalPlayer && hero.IsDead();
        if (asksLater) StageUpdate.Running?.AskNobody();
        yield return CoroutineDefine._waitForEndOfFrame;
        for (float left = Data.fRebornWaitTime; left > 0; left -= StageUpdate.Passed) yield return CoroutineDefine._waitForEndOfFrame;
        if (asksLater && Exists(hero) && hero.IsDead()) StageUpdate.Running?.AskToContinue();
        do
        {
            while (WaitsFor(hero)) yield return CoroutineDefine._waitForEndOfFrame;
            if (isOwn) break;
            // Nobody sees him get up where he has fallen, unless that leads back to another room. Where he is now his own player says, or that he has fallen again.
            if (Is(Marks.WaitsForLife) && Exists(hero) && IsStillHere(hero) && !StaysAsWinner(hero) && Contains(PlaceFor(hero))) Bring(hero);
            yield return Wait.Seconds(0.5f);
        }
        while (WaitsFor(hero));
        if (Exists(hero) && IsStillHere(hero))
        {
            Call(Data.nRebornEventID2, hero);
            if (!StaysAsWinner(hero)) Bring(hero);
            // Whoever entered a door sees that it has brought him here.
            if (Is(Marks.WhoeverEnters)) FxManager.Instance.Play(hero.Looks.ShapeFx, hero.Transform, Quaternion.Identity);
            ReturnPoints.Show(hero, atOnce: isOwn);
        }
        _returning.Remove(hero.sNetSerialID);
    }

    /// <summary>He goes as soon as he has health again, before anybody sees him get up. A pit lets go of him first.</summary>
    private bool WaitsFor(VarnoCharacter hero) => Is(Marks.WaitsForLife) && Exists(hero) && (hero.Hp < 1 || hero.DeadAreaLockInput);

    /// <summary>Whoever has fallen together with the last foe has no way left, and sees that one go from where he lies.</summary>
    private bool StaysAsWinner(VarnoCharacter hero) => Is(Marks.WaitsForLife) && Outcome.IsWon && ReturnPoints.IsAboveGround(hero.Transform.Position);

    private static void Call(int id, VarnoCharacter hero)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = hero.Transform });
    }

    private Vector3 PlaceFor(VarnoCharacter hero) => ReturnPoints.Nearest(Data.ReturnPoints, hero.Transform.Position, Transform.Position);
    private void Bring(VarnoCharacter hero) => ReturnPoints.Bring(hero, PlaceFor(hero));

    /// <summary>Something has pushed him off his way at that place.</summary>
    private void GoRebornPos(VarnoCharacter hero, Vector3 place)
    {
        if (!Contains(place)) return;
        Bring(hero);
        if (hero.IsLocalPlayer) ReturnPoints.Show(hero);
    }
}

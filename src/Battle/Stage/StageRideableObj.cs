namespace Varno.Battle;

/// <summary>A ride that waits in a stage. Every player's game has it, since each moves it by its pilot's keys.</summary>
public partial class StageRideableObj : StageSLBase
{
    /// <summary>The numbers travel.</summary>
    private enum News { Drives = 1, Boards, Walks, Waits }

    /// <summary>Whoever has boarded elsewhere and is so near here is about to board here, too.</summary>
    private const float Near = 1.5f;

    private RideBaseObj? _ride;

    public SROSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.RIDEABLE_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<SROSL>(sLoad);
        if (!ShortNames.Data.VEHICLE_TABLE_DICT.TryGetValue(Data.nRideID, out VEHICLE_TABLE? row)) return;
        Callback done = StageLoads.Await();
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/ride/" + row.s_MODEL, row.s_MODEL, template =>
        {
            if (template is not null && Exists(this)) Place(template);
            done();
        });
        StageResManager.LoadFx("fxuse_ride_jump", 2);
        StageResManager.LoadFx("fxuse_transform_vh003", 2);
        foreach (int skill in (int[])[row.n_SKILL_1, row.n_SKILL_2, row.n_SKILL_3]) StageResManager.LoadBullet(skill);
    }

    public override void Pass(StateText state)
    {
        if (_ride is { } ride && Exists(ride)) ride.Pass(state);
    }

    // Everybody boards at once, without a question. If two have done so at the same moment, the host says who drives.

    public override bool IsForAll(int news) => true;

    private void Tell(News news, RideBaseObj ride, VarnoCharacter hero)
    {
        var state = new StateText();
        state.Pass(hero.sPlayerID);
        foreach (int sum in (int[])[ride.MaxHp, ride.HealHp, ride.DmgHp]) state.Pass(sum);
        Tell((int)news, state.ToString());
    }

    /// <summary>The host says who drives, or where it waits for somebody; all others tell only that they have boarded.</summary>
    internal void TellDriver()
    {
        if (_ride is not { Hp: > 0 } ride) return;
        if (ride.MasterPilot is not { } pilot)
        {
            if (!StageUpdate.bIsHost || !ride.IsAtRest) return;
            var place = new StateText();
            place.Pass(ride.Controller.LogicPosition.vec3);
            Tell((int)News.Waits, place.ToString());
        }
        else if (pilot.Hp < 1) return;
        else if (StageUpdate.bIsHost) Tell(News.Drives, ride, pilot);
        else if (pilot.IsLocalPlayer) Tell(News.Boards, ride, pilot);
    }

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        // At the end, and when a script has sent it away, everybody gets out for good.
        if (_ride is not { Hp: > 0, bCanRide: true } ride || !Exists(ride) || StageUpdate.Running is { IsEnd: true }) return;
        var told = new StateText(smsg);
        if ((News)nKey1 == News.Waits)
        {
            if (StageUpdate.IsHostSpeaking) Free(ride, told.Pass(default(Vector3)));
            return;
        }
        (string who, int most, int healed, int lost) = (told.Pass(""), told.Pass(0), told.Pass(0), told.Pass(0));
        if (StageUpdate.GetPlayerByID(who) is not { } hero) return;
        bool isNear = Vector3.Distance(ride.Controller.LogicPosition.vec3, hero.Legs.LogicPosition.vec3) < Near;
        switch ((News)nKey1)
        {
            case News.Drives when StageUpdate.IsHostSpeaking:
                if (hero.IsLocalPlayer) Join(ride, hero, isNear);
                else if (ride.MasterPilot is not null || !isNear) Seat(ride, hero);
                ride.Wear(most, healed, lost);
                break;
            case News.Boards when StageUpdate.SpeaksFor(hero) && ride.MasterPilot is null && !isNear: Seat(ride, hero); break;
            case News.Walks when StageUpdate.SpeaksFor(hero) && ride.MasterPilot == hero: ride.LosePilot(); break;
        }
    }

    /// <summary>A friend drives it: it comes to where he is, and whoever sits there gets out.</summary>
    private static void Seat(RideBaseObj ride, VarnoCharacter friend)
    {
        if (friend.refRideBaseObj is not null || friend.IsDead()) return;
        ride.LosePilot();
        Vector3 seen = ride.Transform.Position;
        ride.Controller.SetLogicPosition(friend.Controller.LogicPosition);
        ride.Controller.SlideFrom(seen);
        ride.Take(friend);
    }

    /// <summary>A friend who has only passed it elsewhere may have touched it here.</summary>
    private static void Free(RideBaseObj ride, Vector3 place)
    {
        if (ride.MasterPilot is not { IsLocalPlayer: false }) return;
        ride.LosePilot();
        ride.Controller.SetLogicPosition(new(place));
    }

    /// <summary>The host sees this player in it. Whoever has only passed it says so; whoever has just got out is still on his way there.</summary>
    private void Join(RideBaseObj ride, VarnoCharacter own, bool isNear)
    {
        if (ride.MasterPilot == own) return;
        ride.LosePilot();
        if (!ride.IsAtRest) return;
        if (isNear && own.refRideBaseObj is null && !own.IsDead()) ride.Take(own);
        else Tell(News.Walks, ride, own);
    }

    private void Place(SceneObject template)
    {
        SceneObject ride = template.Copy();
        ride.Transform.Position = Transform.Position;
        ride.IsOn = true;
        _ride = ride.Get<RideBaseObj>()!;
        _ride.Boarded = TellDriver;
        if (ride.Get<RideArmorController>() is { } armor) armor.Init(Data.nRideID, sSyncID, Data.bBack);
        else ride.Get<NoActArmorControl>()!.Init(Data.nRideID, sSyncID, Data.bBack);
    }
}

namespace Varno.Battle;

/// <summary>A ride that waits in a stage. Every player's game has it, since each moves it by its pilot's keys.</summary>
public partial class StageRideableObj : StageSLBase
{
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

    private void Place(SceneObject template)
    {
        SceneObject ride = template.Copy();
        ride.Transform.Position = Transform.Position;
        ride.IsOn = true;
        _ride = ride.Get<RideBaseObj>();
        if (ride.Get<RideArmorController>() is { } armor) armor.Init(Data.nRideID, sSyncID, Data.bBack);
        else ride.Get<NoActArmorControl>()!.Init(Data.nRideID, sSyncID, Data.bBack);
    }
}

namespace Varno.Battle;

/// <summary>Foes that come in waves.</summary>
public partial class EnemyEventPoint : EventPointBase
{
    public GroupSpawnSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.ENEMYEP_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<GroupSpawnSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUseBoxCollider2D);
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}

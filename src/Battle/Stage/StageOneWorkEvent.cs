namespace Varno.Battle;

/// <summary>A group of events of which only the one that worked last is spent.</summary>
public partial class StageOneWorkEvent : EventPointBase
{
    public StageOneWorkSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGEONEWORK_OBJ;
    public override bool IsNeedClip() => false;

    public override void LoadByString(string sLoad) => Data = StageText.Load<StageOneWorkSL>(sLoad);

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}

namespace Varno.Battle;

/// <summary>Shoots a skill toward its goal each time it is set off, or uses it on whoever has done so. It may also break all that breaks in its box.</summary>
internal sealed class Nozzle(MapObjEvent map) : MapThing(map)
{
    public override bool AnswersAlways => true;

    public override void Ready() => StageResManager.LoadBullet(Data.nType);

    public override void Settle()
    {
        Map.IsRunning = (Map.Lists.nBitParam0 & 1) != 0;
        if (Map.Lists.listMutliAni is [{ nIntParam1: var marks, aniName: var sound }] && (marks & 1) != 0 && sound.Split(',') is [var sheet, var cue]) Map.SoundSource.PlaySE(sheet, cue);
    }

    public override void Pass(StateText state) { }

    public override void Begin(Transform? cause)
    {
        // Meanwhile nothing breaks there.
        if (Map.IsRunning) Map.Start(Data.fDelayTime);
        bool isFelt = Data.bLoop && cause is not null;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam
        {
            tTrans = isFelt ? cause : Map.Transform, nSkillID = Data.nType, bAtkNoCast = Data.bLoop, tPos = Map.Transform.Position, tDir = Data.MoveToPos == default ? Vector3.UnitX : Vector3.Normalize(Data.MoveToPos),
        });
    }

    public override void Run()
    {
        Bounds box = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        List<EventPointBase> events = Fight.Now.Events;
        for (int i = events.Count - 1; i >= 0; i--)
            if (events[i] is MapCollisionEvent { Breakable: { Health: > 0 } thing } && thing.Touches(box)) thing.Smash();
    }
}

namespace Varno.Battle;

/// <summary>Gives a buff, again and again, to heroes who are wholly in it.</summary>
internal sealed class Aura(MapObjEvent map) : MapThing(map)
{
    private const int EndsOutside = 1;

    private readonly Dictionary<VarnoCharacter, float> _heroes = [];

    private int Buff => Map.Lists.listMutliAni.FirstOrDefault()?.nIntParam1 ?? 0;

    /// <summary>Whoever is in it gets its buff anew.</summary>
    public override void Pass(StateText state) { }
    public override void Ready() => StageResManager.LoadBuff(Buff);
    public override void Begin(Transform? cause) => (Map.IsRunning, Map.bCheckAble) = (true, false);

    public override void Run()
    {
        Bounds box = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        bool isEmpty = true;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            bool isIn = hero.IsOnFoot && StageResManager.CheckBoundsContainNoZEffect(box, hero.Controller.Collider2D.Bounds);
            isEmpty &= !isIn;
            // A friend's own game gives him his: told from here, it would come after he has left.
            if (!StageUpdate.AnswersFor(hero)) continue;
            if (isIn)
            {
                float left = _heroes.GetValueOrDefault(hero) - Step;
                if (left <= 0 && Buff != 0) hero.selfBuffManager.AddBuff(Buff, 0, hero.MaxHp, 0);
                _heroes[hero] = left <= 0 ? Data.fMoveTime : left;
            }
            else if (_heroes.Remove(hero) && hero.IsOnFoot && (Map.Lists.nBitParam0 & EndsOutside) != 0) hero.selfBuffManager.RemoveBuffByCONDITIONID(Buff);
        }
        if (isEmpty) (Map.IsRunning, Map.bCheckAble) = (false, true);
    }
}

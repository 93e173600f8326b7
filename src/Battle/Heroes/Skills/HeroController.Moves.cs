namespace Varno.Battle;

/// <summary>How skills carry their hero along.</summary>
public abstract partial class HeroController
{
    internal void TakeOff()
    {
        _refEntity.IgnoreGravity = true;
        _refEntity.Ledges.StartJumpThroughCorutine();
    }

    internal void Fly(float ahead, float up) => _refEntity.SetSpeed((int)_refEntity.direction * (int)(1000 * ahead), (int)(1000 * up));

    internal void Stop() => _refEntity.SetSpeed(0, 0);

    /// <summary>One step to his target, or as far as the skill reaches. In a duel he is there at once, if he sees it; else he stays.</summary>
    internal void CloseIn()
    {
        VarnoCharacter hero = _refEntity;
        hero.IgnoreGravity = true;
        IAimTarget? target = hero.PlayerAutoAimSystem?.AutoAimTarget;
        float reach = Row.f_DISTANCE;
        Vector3 way = ((target?.AimPosition - hero.AimPosition) ?? Ahead * reach) with { Z = 0 };
        if (way.X != 0) hero.direction = way.X > 0 ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
        hero.UpdateDirection();
        if (VarnoBattleServerManager.Instance.IsPvp)
        {
            if (target is not null && hero.IsLocalPlayer && way.Length() <= reach && VarnoBattleUtility.IsInsideScreen(target.AimPosition)) hero.Controller.SetLogicPosition(new VInt3(hero.Transform.Position + way));
            return;
        }
        if (way.Length() > reach) way *= reach / way.Length();
        hero.SetSpeed((int)(1000 * way.X / GameLogicUpdateManager.m_fFrameLen), (int)(1000 * way.Y / GameLogicUpdateManager.m_fFrameLen));
    }
}

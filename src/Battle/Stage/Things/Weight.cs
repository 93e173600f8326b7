namespace Varno.Battle;

/// <summary>What heavy things do to those in their way.</summary>
internal static class Weight
{
    public static void Hit(StageObjBase who, int skill)
    {
        Vector3 at = who.Transform.Position;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = who.Transform, nSkillID = skill, bAtkNoCast = true, tPos = at, tDir = at });
    }

    /// <summary>He is flattened, whatever health he has, and brings his points.</summary>
    public static void Crush(EnemyControllerBase foe)
    {
        foe.Kill();
        BattleInfoUI.Instance?.UpdateKillScoreUI(foe.EnemyData?.n_SCORE ?? 0);
    }

    /// <summary>Hits everybody whom solids meet on their way, before they go it.</summary>
    public static void Strike(List<Transform> solids, Vector2 way, int skill)
    {
        float length = way.Length();
        Vector2 back = -way / length;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            (StageObjBase who, Controller2D body) = (players[i].Outside, players[i].Legs);
            if (StageResManager.ObjMoveCollisionWithBoxCheck(body, back, length, body.collisionMask, null, solids) is not { Found: true } met) continue;
            if (MathF.Abs(way.Y) > MathF.Abs(way.X)) PushAside(players[i], body, met.Collider!);
            Hit(who, skill);
        }
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
            if (foes[i].mEnemy is { InGame: true, Hp: > 0 } foe && StageResManager.ObjMoveCollisionWithBoxCheck(foe.Controller, back, length, foe.Controller.collisionMask, null, solids).Found) Crush(foe);
    }

    /// <summary>Out from below a box, backward from where the hero looks; forward if a wall or the edge of a fight is behind him. False when both ways are shut: he stays.</summary>
    public static bool PushAside(VarnoCharacter hero, Controller2D body, Collider2D above) => PushAside(hero.direction, body, above);

    public static bool PushAside(CharacterDirection looks, Controller2D body, Collider2D above)
    {
        Bounds box = above.Bounds;
        float at = body.Transform.Position.X, width = body.Collider2D.Bounds.Size.X;
        float left = MathF.Min(0, box.Min.X - (at + width)), right = MathF.Max(0, box.Max.X - (at - width));
        (float back, float ahead) = looks == CharacterDirection.RIGHT ? (left, right) : (right, left);
        bool isShut = IsBarred(body, back, above);
        if (isShut && IsBarred(body, ahead, above)) return false;
        var way = new Vector3(isShut ? ahead : back, 0, 0);
        body.AddLogicPosition(new(way));
        body.Transform.LocalPosition += way;
        return true;
    }

    private static bool IsBarred(Controller2D body, float way, Collider2D above) =>
        HasWall(body, way, above) || body.SceneObject.Get<LockRangeObj>()?.Standing(body) is { } open && body.LogicPosition.vec3.X + way is var at && (at < open.X || at > open.Y);

    /// <summary>Beside his legs: the floor touches him, too, and what comes down may be at his head already, or at his side if a cart takes him there.</summary>
    private static bool HasWall(Controller2D body, float way, Collider2D above)
    {
        const float skin = 0.1f;
        Bounds own = body.GetNewNowBounds(), legs = Bounds.Between(own.Min + new Vector3(0, skin, 0), own.Center + own.Size with { Y = 0, Z = 0 } / 2);
        return StageResManager.ObjMoveCollisionWithBoxCheck(legs, default, new(MathF.Sign(way), 0), MathF.Abs(way), Layers.Mask("Block"), [above.Transform]).Found;
    }
}

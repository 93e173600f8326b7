namespace Varno.Battle;

/// <summary>Finds the hero whom a foe sees.</summary>
public partial class EnemyAutoAimSystem : Component
{
    public void UpdateAimRange(float range) => Later.Call();
    public void UpdateAimRange(Vector2 offset, Vector2 size) => Later.Call();
    public VarnoCharacter? GetClosetPlayer(Transform? source = null) => Later.Call<VarnoCharacter?>();
    public bool CheckContainPlayer(Vector3 position) => Later.Call<bool>();
}

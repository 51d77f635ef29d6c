#include "social/visit_friend_service.h"

#include "social/social_data_manager.h"

bool VisitFriendService::IsVisitingFriend() {
    const VisitFriendService* service = SocialDataManager::VisitFriend();
    return service && !service->PlayerId.empty();
}
